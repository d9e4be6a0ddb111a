// The pages of tiles. The home page's tiles lead to subjects, a subject's to its shelves, a shelf's to games.
// Each is a page like the home page, with an id that begins with the app's name:
//
//     appprotocol://page?id=Tallycove_letters&id=HomePage
//
// The navigator goes by the last "id" and finds the kind of page; the page goes by the first and finds its file.
#pragma once

#include "schema/PageSchema.h"
#include "services/DataController.h"

namespace WhApp::Page::TilePages {

using Tile = std::shared_ptr<const SmallTileTemplateV2Schema>;

Query queryFor(const std::string& pageId);
std::shared_ptr<const PageDataSchema> load(const std::string& pageId);  // null, and a log line, when there is none
bool isBelowHome(const std::string& pageId);
std::string pageIdOf(const std::string& uri);  // empty for a URI that opens no page of tiles

Tile tileOf(const IUIComponentData& component);  // null for components of other kinds
std::vector<Tile> tilesOf(const std::string& pageId);
// False for a subject or a shelf on which there is no game yet.
bool leadsToAGame(const SmallTileTemplateV2Schema& tile);

}  // namespace WhApp::Page::TilePages
