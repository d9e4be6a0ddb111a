// The parents' corner: a panel over the page with the switches for sound and music, the maker's other apps,
// links and credits. It shows what "json/parents/parentscorner_{0}.json" says, "{0}" being the system's name.
#pragma once

#include "common/BackKey.h"
#include "controls/dialogs/ParentsControlSchema.h"

#include <memory>

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::Controls {

class ParentsControl : public ColorLayer {
public:
    using Section = ParentsControlSectionSchema;
    using Item = ParentsControlSubSectionSchema;
    static constexpr float Width = 300;

    static ParentsControl* create();  // shows itself on the running scene, if there is one
    ParentsControl() : ParentsControl(getData()) {}
    bool init() override;

    // --- the document. Null when there is none.
    static std::shared_ptr<const ParentsControlSchema> getData();
    static ParentsControlSchema parseJson(const JsonDictionary& json);
    // The first section with this id, or null.
    static const Section* getSection(const ParentsControlSchema* corner, std::string_view id);
    const Section* getSection(std::string_view id) const { return getSection(corner_.get(), id); }
    static int getVectorIndexOfSubsectionBasedOnId(const Section& section, std::string_view id);  // or -1

    // --- the panel
    void show();
    void hide();
    void close() { hide(); }

    // --- its sections, each `Width` wide. One without items has no height.
    Layout* createActionLayout() const;    // a row of buttons; "sound" and "music" are switches
    Layout* createMoreAppsLayout() const;  // tiles, two in a row, the last one first
    Layout* createLinksLayout() const;
    Layout* createCreditsLayout() const;  // captions as they are written
    // Further ones, which the panel doesn't show.
    Layout* createSocialLayout() const;  // the maker's pages, which the configuration knows
    Layout* createConnectLayout() const;
    static Layout* createAppRaterBadgeLayout();
    Layout* createTitleLayout() const;
    static Layout* createGap(float height);
    static Layout* createEndFillerHeader(float height);

    // --- what they are made of
    static Layout* createSectionHeader(std::string_view textId, int fontSize, float height);
    static Layout* createLoudText(std::string_view textId, int fontSize, float height, Color3 background);
    static Layout* createButtonWithText(const Item& item, Size size);

protected:
    explicit ParentsControl(std::shared_ptr<const ParentsControlSchema> corner) : corner_(std::move(corner)) {}
    static std::shared_ptr<const ParentsControlSchema> read(std::string_view pathTemplate);
    const Section& section(std::string_view id) const;  // an empty one when there is none

    std::shared_ptr<const ParentsControlSchema> corner_;

private:
    static Layout* createButtonRow(const std::vector<Item>& items, float height, Color3 background);
    BackKey backKey_;
};

}  // namespace WhApp::Controls
