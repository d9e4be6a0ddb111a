// Helpers that everything uses, as static functions without a state of their own: texts and numbers,
// colours and the screen, ready-made buttons and small effects, links and identities.
#pragma once

#include "common/WhApp.h"

#include <cstdint>

namespace tinyxml2 {
class XMLDocument;
}
namespace WhApp::Controls {
class div;
}
namespace WhApp::Schema {
struct RealWorldObjectSchema;
}

namespace WhApp::Common {

class Utilities {
public:
    // --- templates
    // Fills "{0}" to "{6}" with the arguments in this order, only the first place of each. Places
    // without an argument are deleted; what an argument brings in is filled by the later ones.
    static std::string format(std::string_view text, std::string_view a0, std::string_view a1 = {},
                              std::string_view a2 = {}, std::string_view a3 = {}, std::string_view a4 = {},
                              std::string_view a5 = {}, std::string_view a6 = {});
    // The same for any number of arguments; places beyond them stay.
    static std::string fill(std::string_view text, const std::vector<std::string_view>& arguments);

    // --- numbers as text
    static std::string itos(int number);
    static std::string i64tos(std::int64_t number);
    static std::string ui64tos(std::uint64_t number);
    static std::string ftos(float number);  // six significant digits, no trailing zeros

    // --- case and white space, in place. Letters and white space are ASCII's.
    static void toupper(std::string& text);
    static void tolower(std::string& text);
    static void capitalize(std::string& text);
    static void ltrim(std::string& text);
    static void rtrim(std::string& text);
    static void trim(std::string& text);
    static std::string inCapitals(const std::string& text);  // a copy, for people to read: of any script

    // --- parts of texts and names
    // Every occurrence once, from left to right; what was put in isn't searched again.
    static std::string strReplace(std::string_view text, std::string_view searched, std::string_view replacement);
    static std::string strRemove(std::string_view text, std::string_view searched);
    static std::string getCanonicalNameFromId(std::string_view prefix, std::string_view id);  // without "prefix_"
    static std::string getCanonicalName(std::string_view prefix, std::string_view name);
    static std::string getFileNameWithoutExtension(std::string_view fileName, std::string_view extension);
    static std::string getAbsFileName(std::string_view path);    // neither folders nor extension
    static std::string getTokenizedName(std::string_view name);  // "HelloWorld" gives "hello_world"
    // Whether a name from a URI or a server can go into a path: it leads into no other folder.
    static bool isPlainName(std::string_view name);
    static std::string charTostring(char character);  // white space gives no text
    static std::string char2hex(char character);
    static std::string urlencode(std::string_view text);
    static std::int32_t hash(std::string_view text);

    // --- lists and maps
    static std::vector<std::string> commaSeparatedStringToVector(std::string_view text);  // keeps empty pieces
    static std::vector<std::string> convertStringToListString(std::string_view text, std::string_view delimiters);
    template <class Texts>
    static std::string convertStringListToString(const Texts& texts, std::string_view separator) {
        std::string joined;
        for (bool first = true; const std::string& text : texts) {
            if (!std::exchange(first, false)) joined += separator;
            joined += text;
        }
        return joined;
    }
    static std::map<std::string, std::string> getArgMap(std::string_view uri);  // the first of a repeated key
    static int getVectorIndexOfStringItem(const std::vector<std::string>& items, std::string_view item);  // or -1
    static int getVectorIndexOfItem(const std::vector<int>& items, int item);
    static void printIntegerVectorContents(const std::vector<int>& items);

    // --- time and calendar: months from 1, weekdays from 0 (Sunday)
    static std::string FormatTimeDHMS(std::int64_t seconds);
    static int dayofweek(int day, int month, int year);
    static std::string NameofDayofWeek(int day, int month, int year);
    static int getNumberOfDays(int month, int year);

    // --- limits
    static int saturate(int value, int minimum, int maximum);
    static float saturateF(float value, float minimum, float maximum);
    static float overflowF(float value, float minimum, float maximum);  // wraps to the other end

    // --- chance. `high` is never drawn; a pick among n items is made with (0, n).
    static int getRandomNumberWithinRange(std::int64_t low, std::int64_t high);  // `low` when nothing lies between
    static int getUniqueRandomNumberWithInRange(const std::vector<int>& excluded, int low, int high);  // or -1
    static float jsrandom();                                                                           // 0 to 1
    // Adds different numbers until the list holds `count`; those already in it are never drawn.
    static void getNRandomNumbers(std::vector<int>& numbers, std::size_t count, std::int64_t low, std::int64_t high);
    static std::vector<int> getNRandomNumbersV1(unsigned count, unsigned low, unsigned high);
    static std::vector<int> getNumbersInRange(int low, int high);  // both included
    static std::string getRandomAlphabet();                        // "A" to "Z"

    // --- colours as six hex digits without "#"; too short a text is white
    static Color4 parseHexColor4B(std::string_view hex);  // two more digits are the opacity
    static Color3 parseHexColor(std::string_view hex);
    static Color4F parseHexColor4F(std::string_view hex);
    static std::string color4bToHex(Color4 color);
    static std::string color3bToHex(Color3 color);
    static Color4 color3bToColor4b(Color3 color);
    static Color3 color4bToColor3b(Color4 color);
    static bool colorsEqual(Color3 a, Color3 b);

    // --- the screen, in points. Layouts are drawn for 568 x 320.
    static Size getVisibleSize();
    static Point getVisibleOrigin();
    static Size getWinSize();
    static Point getWinCenter();
    static float getAspectRatio();
    static float getWHRatio();  // of the window's pixels
    static Size getBgSize();    // of every full background
    static float getScaleF();
    static float getScaleF(Size size, Size box);     // the largest scale at which `size` fits into `box`
    static float getVisibleWidthAdjustmentFactor();  // centres a layout 568 wide
    static float getVisWidthAdjIf19by9();            // the same on very wide screens, otherwise 0
    // Each also holds for every narrower screen, except the first, which holds for every wider one.
    static bool isAspect19by9();
    static bool isAspect4by3();
    static bool isAspect3by2();
    static bool isAspect2by1();
    static bool isSmallDevice();  // a narrow screen, under 1.6
    static Point getMidPointOfTwoCoordinates(Point p, Point q);
    static void locatePosition(Node* layer, Point point);  // marks a point, for finding faults

    // --- buttons of the home page and of dialogs: a layer as large as the one button on it
    static Layer* createRateUsButton();
    static Layer* createStickerButton();
    static Layer* createStickerButton(std::string_view image);
    static Layer* createParentsControlButton();
    static Layer* createParentsControlButton(std::string_view image);
    static Layer* createQuitButton();
    static Layer* createShareButton();
    static Layer* createWHLogoButton();  // only a picture

    // --- switches for music and sound
    static Layer* createMusicButton();
    static div* createMusicButtonCore();
    static div* createSoundButtonCore();
    static div* createMusicButtonCoreV1();
    static div* createSoundButtonCoreV1();

    // --- navigation
    // Home on the left, next on the right; no next button when `next` is empty.
    static div* createActivityNavigationMenu(std::function<void()> home, std::function<void()> next);
    static div* createBackNavigationButton(std::function<void()> back, std::string_view image);
    static float getNavButtonsYOffset();
    // The strip along the top edge. `color` is six hex digits or "transparent".
    static Sprite* getTopBarForAdsSafety(std::string_view color);
    static div* createAdSafeTopBar(std::string_view color);
    // For who wants to end it by hand; a `BackKey` does so by itself. The lower priority hears first.
    static Listener* addBackKeyListeners(Node* node, std::function<void()> pressed, std::optional<int> priority = {});

    // --- hints
    static constexpr int HintZoomTag = 1925;
    static constexpr int HintTiltTag = 1926;
    static Run showHintTilt(Node* node);
    static Run showHintZoom(Node* node, int count);
    static Sprite* addHandHintToClickArea(Node* node);

    // --- sprites and frames
    // The pictures of a film, whose numbers stand in place of the path's "{0}":
    //     cow->run(forever(animate(Utilities::numberedFrames("cow_{0}.png", {1, 2, 3, 2}), 0.1f)));
    static Frames numberedFrames(std::string_view path, const std::vector<int>& numbers);
    static Frames numberedFrames(std::string_view path, int first, int last);  // also backwards
    static Sprite* createSpriteShadow(std::string_view file, Color4 color, float alphaFactor);
    static Sprite* createBorderedShadowSprite(std::string_view file, Color4 color);
    static Action createAnimateFromFrameList(const std::vector<std::string>& images, Size frameSize, float delay,
                                             int loops, bool restore);
    static Action createAnimateFromFrameList(const std::vector<RealWorldObjectSchema*>& objects, float delay, int loops,
                                             bool restore);
    static Sprite* createSprite(std::string_view file);  // an empty one when the picture is missing
    static Size getSpriteDimensions(std::string_view file);
    static Sprite* overlapImage(Node* node, std::string_view objectId);
    static Node* createSettingMenu(Node* node);

    // --- identities, made once and kept in the user store
    static std::string guid();
    static std::string getGuestId(bool renew = false);
    static std::string getGuestName();
    static std::string getUserId();

    // --- clock and configuration
    // Milliseconds of the wall clock, because stamps are stored and compared after a restart. What only
    // measures uses `engine::ticks`.
    static std::int64_t getTicks();
    static std::string getAppVerison();
    static bool isAlphabetAudioEnabledInColorbookV2();

    // --- advertising and rating
    static void mobileAdsInitialized();
    static bool isMobileAdsInitialized();
    static void showRateusDialog();
    static void showInAppRateusDialog();

    // --- servers. A setting names a host, which is asked over https, or a whole origin
    // ("http://127.0.0.1:8080") that says otherwise.
    static std::string getServerOrigin(const std::string& setting);
    // On the resource server; empty when none is configured.
    static std::string getServerResourceDirPath();
    static std::string getServerResPathFromLocalResPath(std::string_view path);

    // --- links and resources
    static std::string getRealWorldObjectUriFromObjId(std::string_view objectId);
    static bool hasOnDemandAssetPack(std::string_view uri);
    static std::string getLocalizedStringFromIdentifier(std::string_view identifier);
    static std::string getFacebookImageUri(std::string_view userId, int width, int height);
    static std::string getColoringPanoCacheUserImagePath(std::string_view set, std::string_view picture,
                                                         std::string_view index);
    // The other file when the first one is missing or broken. The document may still carry an error.
    static std::unique_ptr<tinyxml2::XMLDocument> loadResPath(std::string_view path, std::string_view fallback);

    // --- log and engagement
    static void WHLog(const std::string& tag, const std::string& category, const char* function, long line,
                      const char* message);
    static void countScreen(Node* screen);  // once the child has stayed on it
    static void incrementScreenCounter();
    static void checkAndTagEngagedUsers();
};

}  // namespace WhApp::Common
