// The document and the panel.
#include "controls/dialogs/ParentsControl.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "platform/DeviceInfoBase.h"
#include "platform/Instrumentation.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"

namespace WhApp::Controls {

// --- the document

std::shared_ptr<const ParentsControlSchema> ParentsControl::read(std::string_view pathTemplate) {
    // The result is shared and read-only, so a method that has to change a section, such as
    // createActionLayout(), works on a copy of it.
    const std::string path = Utilities::format(pathTemplate, AppManager::get()->getDeviceInfo()->getOsName());
    return DataController::getInstance()->Request({.localPath = path}, parseJson);
}

std::shared_ptr<const ParentsControlSchema> ParentsControl::getData() {
    return read("json/parents/parentscorner_{0}.json");
}

ParentsControlSchema ParentsControl::parseJson(const JsonDictionary& json) {
    // Designated initialisers must keep the order of the schema's members. The member sections,
    // which stands between contact and excludedQuizes, is left out here, so it starts empty and
    // the loop below fills it.
    ParentsControlSchema corner{.title = json.getItemStringValue("title"),
                                .companyName = json.getItemStringValue("companyName"),
                                .website = json.getItemStringValue("website"),
                                .privacyUrl = json.getItemStringValue("privacyUrl"),
                                .designers = json.getItemStringValue("designers"),
                                .contact = json.getItemStringValue("contact"),
                                .excludedQuizes = json.getStrings("excludedQuizes")};
    for (const JsonDictionary& part : json.getItems("sections")) {
        // The reference holds for this pass only, as the next emplace_back() may move the vector's
        // elements.
        Section& section = corner.sections.emplace_back();
        section.id = part.getItemStringValue("id");
        section.title = part.getItemStringValue("title");
        // Two keys of an item are spelled with an underscore, title_part1 and title_part2, unlike
        // the members they fill.
        for (const JsonDictionary& item : part.getItems("list"))
            section.list.push_back({.id = item.getItemStringValue("id"),
                                    .title = item.getItemStringValue("title"),
                                    .titlePart1 = item.getItemStringValue("title_part1"),
                                    .titlePart2 = item.getItemStringValue("title_part2"),
                                    .imgSrc = item.getItemStringValue("imgSrc"),
                                    .target = item.getItemStringValue("target"),
                                    .desc = item.getItemStringValue("desc"),
                                    .customKey1 = item.getItemStringValue("customKey1"),
                                    .customKey2 = item.getItemStringValue("customKey2")});
    }
    return corner;
}

const ParentsControl::Section* ParentsControl::getSection(const ParentsControlSchema* corner, std::string_view id) {
    // Without a document the search ends here, and section() turns the null into an empty section.
    if (!corner) return nullptr;
    // Ids aren't checked for duplicates: the first match wins. The pointer leads into the
    // document's own vector, so it is good only while that document lives and its sections stay
    // unchanged.
    const auto found = std::ranges::find(corner->sections, id, &Section::id);
    return found == corner->sections.end() ? nullptr : &*found;
}

const ParentsControl::Section& ParentsControl::section(std::string_view id) const {
    // Static, so the returned reference outlives the call. Callers needn't test for null; they
    // find an empty list, which the layouts answer with a filler of height 0.
    static const Section none;
    const Section* found = getSection(id);
    return found ? *found : none;
}

int ParentsControl::getVectorIndexOfSubsectionBasedOnId(const Section& section, std::string_view id) {
    // In a list with the ids "sound", "music" and "rateus", the last gives 2. An empty list gives
    // -1, so test the result before using it as an index.
    const auto found = std::ranges::find(section.list, id, &Item::id);
    return found == section.list.end() ? -1 : int(found - section.list.begin());
}

// --- the panel

namespace {

// The view covers 0 to 266 and the heading, 22 high, ends at 288. PanelHeight serves only to
// centre the panel, so adjust it by hand when either part changes.
constexpr float ViewHeight = 266, PanelHeight = 290;

// The panel's sections one below the other.
Layout* stack(const std::vector<Layout*>& sections) {
    // The sections must already have their final sizes, since the column's height is their sum,
    // taken once.
    float height = 0;
    for (const Layout* section : sections) height += section->contentSize().height;
    Layout* column = Layout::create(Layout::Kind::Vertical);
    column->setContentSize(ParentsControl::Width, height);
    column->setBackgroundColor({240, 240, 240});
    for (Layout* section : sections) column->add(section);
    return column;
}

}  // namespace

ParentsControl* ParentsControl::create() {
    auto* control = make<ParentsControl>();
    // With no running scene show() returns early, and the caller gets a control that has no
    // parent.
    if (control) control->show();
    return control;
}

bool ParentsControl::init() {
    return initWithColor({0, 0, 0, 214});
}

void ParentsControl::show() {
    Scene* scene = stage().scene();
    // The test for a parent makes a second call harmless: it neither builds another panel nor logs
    // the event again.
    if (!scene || parent()) return;
    Instrumentation::getInstance()->logEvent(EventType::showParentsControl);

    // The order in this vector is the order on the panel, from top to bottom.
    std::vector<Layout*> sections = {createActionLayout()};
    if (config()->hasMoreApps()) sections.push_back(createMoreAppsLayout());
    for (Layout* section : {createGap(10), createLinksLayout(), createGap(10), createCreditsLayout()})
        sections.push_back(section);
    Layout* column = stack(sections);

    ScrollView* view = ScrollView::create();
    view->setBounce(false);
    view->setContentSize(Width, ViewHeight);
    view->setBackgroundColor(Color3::White);
    view->setInnerSize(column->contentSize());
    // Y grows upwards, so the column is placed by the difference in height to meet the top of the
    // inner area. If that area were 266 high and the column 200, it would start at 66.
    column->setPosition(0, view->innerSize().height - column->contentSize().height);
    view->put(column);

    Layer* panel = Layer::create();
    Layout* heading = createTitleLayout();
    heading->setPosition(0, ViewHeight);
    panel->add(heading);
    panel->add(view);
    auto* close = WhButton::createButton("parentsControlClose", "common/chrome/buttons/cancel_button.png",
                                         WhButton::Clicked([this] { hide(); }));
    // Near the right end of the heading, which spans 266 to 288 in height.
    close->setPosition(288, 278);
    panel->add(close);
    const Size visible = Utilities::getVisibleSize();
    // Centres the panel: in a visible area of 480 by 320 it lands at 90, 15.
    panel->setPosition((visible.width - Width) / 2, (visible.height - PanelHeight) / 2);
    add(panel);

    // Nothing reaches the page below.
    onTouch({.began = [](const Touch&) { return true; }, .swallow = true});
    // The back key and the close button both leave through hide(), so either way the event is
    // logged.
    backKey_ = BackKey(this, [this] { hide(); });
    scene->add(this);
}

void ParentsControl::hide() {
    // Logged first, because remove() may be the end of this control.
    Instrumentation::getInstance()->logEvent(EventType::hideParentsControl);
    remove();
}

}  // namespace WhApp::Controls
