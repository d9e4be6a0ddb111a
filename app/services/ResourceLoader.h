// The texts that the child sees and the sounds that the app plays, by id, in the device's language. What
// a language lacks comes in English.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

#include <set>

namespace WhApp::Common {

class ResourceLoader : public Singleton<ResourceLoader> {
public:
    ResourceLoader();
    // An unknown id is logged as missing content. Who asks for a sound that needn't exist asks `hasAudio` first.
    bool hasAudio(std::string_view id) const { return audioPaths_.contains(id); }
    std::string getLocString(std::string_view id) const;  // "#" and the id when there is no such text
    // Where content may give a text's id, or the word itself.
    std::string asWord(std::string_view id) const { return strings_.contains(id) ? getLocString(id) : std::string(id); }
    std::string getAudio(std::string_view id) const;  // a path; the swish for an unknown id
    // Fills "{0}" to "{2}" of a text that one has already.
    static std::string format(std::string_view text, std::string_view a0, std::string_view a1 = {},
                              std::string_view a2 = {});
    // Expands what a text says of other texts: "{whres:count_of,3,whres:total}" is the text
    // "count_of" with 3 and the text "total" filled in.
    std::string locStringContainingResTags(std::string_view text) const;
    std::string resolveResFormat(std::string_view body) const;  // what stands between the braces

    static bool isEnMarket();                                    // an English device
    static std::string getLangNameFromType(int deviceLanguage);  // "en", "fr" ...; "en" for those without texts
    // Reads the files of a language over those in English. Done once, with the device's language.
    void load(std::string_view language);

private:
    using Texts = std::map<std::string, std::string, std::less<>>;
    static void add(const std::string& file, Texts& texts);
    void reportMissing(const std::string& what) const;  // once

    Texts strings_, audioPaths_;
    mutable std::set<std::string> reported_;
};

}  // namespace WhApp::Common
