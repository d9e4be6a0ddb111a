// The catalogue of everything that the games show: fruits, animals, letters, numbers and so on, in sets.
// Small sets are read at first use, large ones when they are first asked for. What it answers belongs to
// it and stays until the process ends; null means that there is no such thing.
#pragma once

#include "common/Singleton.h"
#include "schema/RealWorldObjectSchema.h"
#include "services/DataController.h"

namespace WhApp::RealWorld {

class RealWorldObjectMetaInfoStore : public Singleton<RealWorldObjectMetaInfoStore> {
public:
    using Objects = std::vector<RealWorldObjectSchema*>;

    RealWorldObjectMetaInfoStore();

    static constexpr std::string_view property_name = "name";
    static constexpr std::string_view property_text = "text";
    static constexpr std::string_view property_objectId = "objectId";
    static constexpr std::string_view property_color = "color";
    static constexpr std::string_view property_colorcode = "colorcode";
    static constexpr std::string_view property_imageUri = "imageUri";
    static constexpr std::string_view property_shape = "shape";
    static constexpr std::string_view property_alphabet = "alphabet";
    static constexpr std::string_view property_senses = "senses";
    static constexpr std::string_view property_noofframes = "noofframes";
    static constexpr std::string_view property_frameformat = "frameformat";

    // Finds an object of a set that isn't loaded yet by the set's name, with which its id begins; a "_" must follow
    // the name unless the main file announces the set.
    RealWorldObjectSchema* getObject(std::string_view objectId);
    // `refresh` asks the server for a newer copy, which counts from the next start on. All games share the set:
    // to shuffle it, take a clone.
    const RealWorldTypeSchema* getSet(std::string_view name, bool refresh = false);
    // Sets of one's own, with the catalogue's objects in the order of the set.
    std::unique_ptr<RealWorldTypeSchema> getSetClone(std::string_view name);
    std::unique_ptr<RealWorldTypeSchema> getSetWithObjectIds(std::string_view name,
                                                             const std::vector<std::string>& ids);
    std::unique_ptr<RealWorldTypeSchema> getSetWithoutObjectIds(std::string_view name,
                                                                const std::vector<std::string>& ids);
    // A set of one's own, objects included, of which the catalogue knows nothing.
    static std::unique_ptr<RealWorldTypeSchema> getSetFromPath(std::string_view name);

    static std::string getObjectProperty(const RealWorldObjectSchema* object, std::string_view property);
    std::string getObjectProperty(std::string_view objectId, std::string_view property);
    static int getObjectPropertyInt(const RealWorldObjectSchema* object, std::string_view property);
    static std::vector<std::string> getObjectPropertyValueSet(const Objects& objects, std::string_view property);
    static RealWorldObjectSchema* queryObject(const Objects& objects, std::string_view property,
                                              std::string_view value);
    static Objects queryObjectAll(const Objects& objects, std::string_view property, std::string_view value);
    static bool matchObjectOnProperties(const RealWorldObjectSchema* a, const RealWorldObjectSchema* b,
                                        const std::vector<std::string>& properties);
    static std::string getObjectTypeFromId(std::string_view objectId);  // what stands before the first "_"
    bool loadTypeObjectsToObjectMap(const RealWorldTypeSchema& set);    // to be found by their ids
    unsigned getNumberOfSpritesWithoutSize() const { return spritesWithoutSizeCount_; }

    static std::vector<RealWorldTypeSchema> parseRealWorldObjectMetaInfoJson(const JsonDictionary& json);
    static RealWorldTypeSchema parseRealWorldObjectMetaInfoSetJson(const JsonDictionary& json);

private:
    RealWorldObjectSchema* addPictureAsObject(std::string_view objectId, const std::string& image);

    std::map<std::string, RealWorldObjectSchema*, std::less<>> objectMap_;
    std::map<std::string, RealWorldTypeSchema, std::less<>> typeMap_;
    std::vector<std::string> typeNames_;             // those that the main file announces, the longest first
    std::vector<std::shared_ptr<void>> registered_;  // keeps every object alive, also those replaced since
    unsigned spritesWithoutSizeCount_ = 0;
};

}  // namespace WhApp::RealWorld
