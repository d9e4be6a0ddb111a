/*
 * Checks how RealWorldObjectMetaInfoStore finds objects and sets among small lists that the tests
 * write themselves. The fixture ships an index, in which one set stands in full and another is
 * announced as having a file of its own, and then the set files. Several tests replace one of
 * these files or add another, and do so before they build the store that is to see it. What comes
 * back is compared partly by content and partly by address, since sets derived from a set are
 * expected to point to the store's own records. The property and matching functions are static and
 * are tried on records made by hand.
 */
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "tests/support/http_server.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Gives one record as JSON text. What is passed as more is pasted in unchanged after a comma, so
// it must hold at least one complete member. The default brings a size, so these records don't
// depend on a picture to measure.
std::string object(const std::string& id, const std::string& more = R"("w": 10, "h": 10)") {
    return R"({"objectId": ")" + id + "\", " + more + "}";
}
// Takes objects that are JSON text already and puts a comma before all but the first. The suffix
// is the name with an underscore, so "small" gives "small_", which is also how the ids of its
// objects begin.
std::string set(const std::string& name, const std::vector<std::string>& objects) {
    std::string list;
    for (const std::string& o : objects) list += (list.empty() ? "" : ", ") + o;
    return R"({"name": ")" + name + R"(", "suffix": ")" + name + R"(_", "objectList": [)" + list + "]}";
}
// Keeps the order and the repeats of the list, because the tests compare both.
std::vector<std::string> ids(const RealWorldTypeSchema& set) {
    std::vector<std::string> ids;
    for (const auto* object : set.objectList) ids.push_back(object->objectId);
    return ids;
}

// Covers the ways a set can be stored: "small" stands inside the index, "fruit" is announced there
// but has a file, and "fruit_red" has a file without being announced. The object "never" stands
// inline in the announced "fruit" and must be ignored in favour of the file.
struct Catalogue : PackageTest {
    Catalogue() {
        ship("json/RealWorldObjectMetaInfo.json",
             R"({"typesList": [)" + set("small", {object("small_a"), object("small_b"), object("small_c")}) +
                 R"(, {"name": "fruit", "objectSrc": "own file", "objectList": [{"objectId": "never"}]}]})");
        ship("json/objectMeta/fruit.json", set("fruit", {object("fruit_apple"), object("fruit_red_plum")}));
        ship("json/objectMeta/fruit_red.json", set("fruit_red", {object("fruit_red_cherry")}));
    }
};

}  // namespace

TEST_F(Catalogue, ObjectsAreFoundByTheNameOfTheirSet) {
    RealWorldObjectMetaInfoStore store;
    // Both "fruit" and "fruit_red" begin the id fruit_red_plum, and the plum is in "fruit". A
    // search that stopped at the longer name would miss it, while fruit_red_cherry needs that
    // longer name.
    for (const char* id : {"small_b", "fruit_red_cherry", "fruit_apple", "fruit_red_plum"}) {
        ASSERT_TRUE(store.getObject(id)) << id;
        EXPECT_EQ(store.getObject(id)->objectId, id);
    }
    for (const char* id : {"never", "fruit_none", "vegetable_carrot", "_", ""}) EXPECT_FALSE(store.getObject(id)) << id;
    EXPECT_FALSE(store.getSet("none"));
    // Compares addresses: asking twice must not load a second copy.
    EXPECT_EQ(store.getSet("fruit"), store.getSet("fruit"));
    EXPECT_EQ(store.getObject("fruit_apple"), store.getSet("fruit")->objectList[0]) << "one record for all";
}

// The id "wastebin" has no underscore to split at, so its set can be told just from the announced
// names. Both "was" and "waste" begin it and both files hold it; the name property shows which one
// was used.
TEST_F(Catalogue, TheLongestAnnouncedNameThatBeginsAnIdIsItsSet) {
    ship("json/RealWorldObjectMetaInfo.json",
         R"({"typesList": [{"name": "was", "objectSrc": "file"}, {"name": "waste", "objectSrc": "file"}]})");
    ship("json/objectMeta/was.json", set("was", {object("wastebin", R"("name": "short")")}));
    ship("json/objectMeta/waste.json", set("waste", {object("wastebin", R"("name": "long")")}));
    EXPECT_EQ(RealWorldObjectMetaInfoStore().getObjectProperty("wastebin", "name"), "long");
}

TEST_F(Catalogue, SetsOfOnesOwnShareTheObjects) {
    RealWorldObjectMetaInfoStore store;
    EXPECT_THAT(ids(*store.getSetClone("small")), ElementsAre("small_a", "small_b", "small_c"));
    // The result follows the order of the set and not that of the request, but an id asked for
    // twice comes twice: b, a, b gives a, b, b.
    EXPECT_THAT(ids(*store.getSetWithObjectIds("small", {"small_b", "small_a", "small_b"})),
                ElementsAre("small_a", "small_b", "small_b"));
    const auto rest = store.getSetWithoutObjectIds("small", {"small_a"});
    EXPECT_THAT(ids(*rest), ElementsAre("small_b", "small_c"));
    // The reduced set holds the same record as the store, not a copy of it.
    EXPECT_EQ(rest->objectList[0], store.getObject("small_b"));
    EXPECT_EQ(rest->suffix, "small_");
    EXPECT_FALSE(store.getSetClone("none"));

    // A set read by path has records of its own. The store is asked for a fruit only after the
    // change, so a record shared through a cache would show up as "changed".
    auto own = RealWorldObjectMetaInfoStore::getSetFromPath("fruit");
    own->objectList[0]->name = "changed";
    EXPECT_EQ(store.getObject("fruit_apple")->name, "");
}

// A width below 1 counts as no size: sized_half has w 0.5 and h 9, and takes both measures from
// the picture, dropping the 9. Where no picture can be measured the size stays 0 by 0.
TEST_F(Catalogue, AnObjectWithoutASizeIsAsLargeAsItsPicture) {
    const auto picture = Ref<Image>(Image::create(40, 20));
    picture->save(files().writable() + "picture.png");
    const std::string path = files().writable() + "picture.png";
    ship("json/objectMeta/sized.json",
         set("sized", {object("sized_none", "\"imageUri\": \"" + path + "\""),
                       object("sized_half", "\"w\": 0.5, \"h\": 9, \"imageUri\": \"" + path + "\""),
                       object("sized_given", "\"w\": 5, \"h\": 6, \"imageUri\": \"" + path + "\""),
                       object("sized_missing", "\"imageUri\": \"none.png\""),
                       object("sized_drawn", "\"imageUri\": \"potsprite://balloon\", \"noofframes\": 3.9")}));
    RealWorldObjectMetaInfoStore store;
    const Size size = picture->size();
    const std::pair<const char*, Size> sizes[] = {{"sized_none", size},
                                                  {"sized_half", size},
                                                  {"sized_given", {5, 6}},
                                                  {"sized_missing", {0, 0}},
                                                  {"sized_drawn", {0, 0}}};
    for (const auto& [id, expected] : sizes) {
        const auto* found = store.getObject(id);
        EXPECT_EQ((Size{found->w, found->h}), expected) << id;
    }
    // Four of the five records come without a usable size, yet three are counted.
    EXPECT_EQ(store.getNumberOfSpritesWithoutSize(), 3u);
    // The fraction is cut off, not rounded: 3.9 gives 3.
    EXPECT_EQ(RealWorldObjectMetaInfoStore::getObjectPropertyInt(store.getObject("sized_drawn"), "noofframes"), 3);
}

TEST_F(Catalogue, ListsAreAskedByProperty) {
    using Store = RealWorldObjectMetaInfoStore;
    RealWorldObjectSchema apple, pear, plum;
    apple.color = "red";
    plum.color = "red";
    plum.name = "plum";
    const Store::Objects all{&apple, &pear, &plum};
    EXPECT_EQ(Store::queryObject(all, "name", "plum"), &plum);
    EXPECT_EQ(Store::queryObject(all, "color", "blue"), nullptr);
    EXPECT_THAT(Store::queryObjectAll(all, "color", "red"), ElementsAre(&apple, &plum));
    // Values come in the order of their first appearance: red from apple, the empty one from pear,
    // and plum's red is a repeat.
    EXPECT_THAT(Store::getObjectPropertyValueSet(all, "color"), ElementsAre("red", ""));
    EXPECT_EQ(Store::getObjectProperty(&plum, "Name"), "");
    EXPECT_EQ(Store::getObjectProperty(nullptr, "name"), "");
    // An empty property name doesn't stand in the way of a match, but an empty list of names
    // matches nothing.
    EXPECT_TRUE(Store::matchObjectOnProperties(&apple, &plum, {"", "color"}));
    EXPECT_FALSE(Store::matchObjectOnProperties(&apple, &plum, {"color", "name"}));
    EXPECT_FALSE(Store::matchObjectOnProperties(&apple, &plum, {}));
    // The type ends at the first underscore, so "cat" is not part of it; an id without one is its
    // own type.
    EXPECT_EQ(Store::getObjectTypeFromId("animal_cat_1"), "animal");
    EXPECT_EQ(Store::getObjectTypeFromId("animal"), "animal");
}

TEST_F(Catalogue, ANewerSetFromTheServerCountsFromTheNextStart) {
    HttpServer server;
    ship("config/Tallycove.xlf", "<xliff><app><platform id=\"Android\"><custom><ResourceServer>http://" +
                                     server.host() + "</ResourceServer></custom></platform></app></xliff>");
    const std::string path = "/app/Resources/Android/Tallycove/1.0/json/objectMeta/fruit.json";
    server.answer(path, {.body = set("fruit", {object("fruit_kiwi")})});
    RealWorldObjectMetaInfoStore store;
    // The shipped list is returned at once, even though this call is what sets off the download.
    EXPECT_THAT(ids(*store.getSet("fruit", true)), ElementsAre("fruit_apple", "fruit_red_plum"));
    // Builds a new store for each try, as a new start would. The ids are copied out before that
    // temporary store goes away.
    const auto next = [] { return ids(*RealWorldObjectMetaInfoStore().getSet("fruit", true)); };
    EXPECT_TRUE(waitFor([&] { return next() == std::vector<std::string>{"fruit_kiwi"}; }));
}

// An unreadable index loses the sets that stand inside it, such as "small", but "fruit" is still
// found through the file of its name.
TEST_F(Catalogue, WithoutFilesItIsEmpty) {
    ship("json/RealWorldObjectMetaInfo.json", "{");
    RealWorldObjectMetaInfoStore store;
    EXPECT_FALSE(store.getObject("small_a"));
    EXPECT_TRUE(store.getSet("fruit"));
}
