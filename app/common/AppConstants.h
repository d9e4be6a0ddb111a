// What the app fixes when it is built: the family of apps, page names, audio folders and shared pictures.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

// The maker's apps. Some pages look different in each.
struct RegisteredApps {
    // A string_view compares by its characters, so a name read from elsewhere matches only with
    // the same spelling and capitals. Turning a constant into a std::string takes an explicit
    // std::string(...), as the conversion isn't implicit. Each entry holds its own name as text,
    // so a new one should keep the two alike.
    static constexpr std::string_view Bramblewick = "Bramblewick";
    static constexpr std::string_view Fennimoor = "Fennimoor";
    static constexpr std::string_view Quillhaven = "Quillhaven";
    static constexpr std::string_view Marrowdale = "Marrowdale";
    static constexpr std::string_view Oakumbra = "Oakumbra";
    static constexpr std::string_view Thistlebay = "Thistlebay";
    static constexpr std::string_view Cobbleburn = "Cobbleburn";
    static constexpr std::string_view Duskmeadow = "Duskmeadow";
    static constexpr std::string_view Brindlefen = "Brindlefen";
    static constexpr std::string_view Mossberrow = "Mossberrow";
    static constexpr std::string_view Tallycove = "Tallycove";  // this one
    static constexpr std::string_view Plumtarn = "Plumtarn";
    static constexpr std::string_view Hobthorne = "Hobthorne";
    static constexpr std::string_view Yarrowick = "Yarrowick";
    static constexpr std::string_view Ivyreach = "Ivyreach";
    static constexpr std::string_view Ashlingford = "Ashlingford";
    static constexpr std::string_view Wimbrelton = "Wimbrelton";
    static constexpr std::string_view Larchpool = "Larchpool";
    static constexpr std::string_view Ferncastle = "Ferncastle";
    static constexpr std::string_view Rookspindle = "Rookspindle";
    static constexpr std::string_view Tansywold = "Tansywold";
    static constexpr std::string_view Kestrelby = "Kestrelby";
    static constexpr std::string_view Sorrelmouth = "Sorrelmouth";
    static constexpr std::string_view Pebbleshaw = "Pebbleshaw";
    static constexpr std::string_view Nettlecroft = "Nettlecroft";
    static constexpr std::string_view Cindermoss = "Cindermoss";
    static constexpr std::string_view Vetchcombe = "Vetchcombe";
    static constexpr std::string_view Sloebridge = "Sloebridge";
    static constexpr std::string_view Bilberrow = "Bilberrow";
};

// Folder names end without a slash, because AudioManager puts one between its folder and the file:
// "audio_mid" and "common/words/cat.mp3" join to "audio_mid/common/words/cat.mp3". A name that
// ended in a slash would give two in a row there.
struct AudioResourceDir {
    static constexpr std::string_view Mid = "audio_mid";  // this app's
    static constexpr std::string_view Low = "audio_low";
    static constexpr std::string_view High = "audio_high";
    // The three WAV folders have no underscore between "audio" and "wav", so they differ from
    // AudioManager's "audio_wav", the folder for sounds made on the device.
    static constexpr std::string_view WavLow = "audiowav_low";
    static constexpr std::string_view WavMid = "audiowav_mid";
    static constexpr std::string_view WavHigh = "audiowav_high";
};

// Names under which pages are registered with `BigFactory`.
struct PageName {
    static constexpr std::string_view HomePage = "HomePage";
    static constexpr std::string_view QuizPage = "QuizPage";
    static constexpr std::string_view SplashScreen = "SplashScreen";
    static constexpr std::string_view StickerBoard = "StickerBoard";
    // The text has an underscore that the identifier lacks. The factory works with the text, so a
    // page registered as "StickerBoardV2" would not be found under this constant.
    static constexpr std::string_view StickerBoardV2 = "StickerBoard_v2";
    static constexpr std::string_view StoryPage = "StoryPage";
    // Of the maker's other apps.
    static constexpr std::string_view QuizPlayground = "QuizPlayground";
    static constexpr std::string_view StoryAppHomePage = "StoryAppHomePage";
    static constexpr std::string_view StoryMapPage = "StoryMapPage";
    static constexpr std::string_view StorySequencePage = "StorySequencePage";
    // Identifier and text part ways twice: the text has the prefix "StoryApp." with a dot, and
    // "Jigsaw" with a small s. Use the constant rather than typing the name, since the two strings
    // are not equal.
    static constexpr std::string_view StoryAppJigSawGamePage = "StoryApp.JigsawGamePage";
    // The "StoryApp." prefix is in the text alone, here and in the next entry, so the identifier
    // can't be used to work out the name.
    static constexpr std::string_view ItemCollectorPage = "StoryApp.ItemCollectorPage";
    static constexpr std::string_view PlanetBuilderPage = "StoryApp.PlanetBuilderPage";
    static constexpr std::string_view PanoramaAppHomePage = "PanoramaAppHomePage";
    static constexpr std::string_view RhymePage = "RhymePage";
    static constexpr std::string_view ScenesVideo = "ScenesVideo";
    static constexpr std::string_view ColorPage = "ColorPage";
    static constexpr std::string_view ColorBookPageLayer = "ColorBookPageLayer";
    static constexpr std::string_view ParallexPanoPage = "ParallexPanoPage";
    static constexpr std::string_view VerticalChartPage = "VerticalChartPage";
    static constexpr std::string_view HorizontalChartPage = "HorizontalChartPage";
    static constexpr std::string_view NetworkPromotionPage = "NetworkPromotionPage";
};

// A layer has a name of its own beside its page's: "StoryMapPage" is the page and "StoryMapLayer"
// the layer. The two are different strings, so one can't stand in for the other in a lookup.
struct LayerName {
    static constexpr std::string_view StoryAppHomePageLayer = "StoryAppHomePageLayer";
    static constexpr std::string_view StoryMapLayer = "StoryMapLayer";
    static constexpr std::string_view StorySequenceLayer = "StorySequenceLayer";
    static constexpr std::string_view LeaderBoardLayer = "LeaderBoardLayer";
    static constexpr std::string_view ScoreBoardLayer = "ScoreBoardLayer";
    static constexpr std::string_view StoreLayer = "StoreLayer";
    static constexpr std::string_view SettingLayer = "SettingLayer";
};

// These are plain strings and not an enum, so the compiler won't catch a page or app name passed
// in their place. "StoryApp" is also the part before the dot in names such as
// "StoryApp.ItemCollectorPage".
struct AppType {
    static constexpr std::string_view VaveZoz = "VaveZoz";
    static constexpr std::string_view StoryApp = "StoryApp";
    static constexpr std::string_view PanoramaApp = "PanoramaApp";
};

// Pictures that many screens share.
struct AssetStore {
    // Paths are relative, with forward slashes, and start in one of two trees: "common/chrome/" or
    // "app/common/". A constant's name doesn't tell which tree, so look at the path before moving
    // or replacing a file. Capitals count on platforms whose file systems tell them apart.
    static constexpr std::string_view Image_Common_Button_Home = "common/chrome/buttons/home_button.png";
    static constexpr std::string_view Image_Common_Button_QuizHome = "common/chrome/buttons/home_button_3.png";
    // The number at the end of an identifier isn't the number in the file: QuizHome is
    // home_button_3 and QuizHome_1 is home_button_5.
    static constexpr std::string_view Image_Common_Button_QuizHome_1 = "common/chrome/buttons/home_button_5.png";
    static constexpr std::string_view Image_Common_Button_QuizNext_1 = "common/chrome/buttons/next_button_4.png";
    static constexpr std::string_view Image_Common_Button_QuizQsBar = "common/chrome/quiz/question_bar.png";
    static constexpr std::string_view Image_Common_RateUs = "common/chrome/bulb_button.png";
    // The two sticker buttons come from different trees: this one from "app/common/", the second
    // from "common/chrome/buttons/". Replacing one file leaves the other as it was.
    static constexpr std::string_view Image_Common_Sticker_Button = "app/common/sticker_button_1.png";
    static constexpr std::string_view Image_Common_Sticker_Button2 = "common/chrome/buttons/sticker_button_2.png";
    static constexpr std::string_view Image_Common_Parents_Button = "common/chrome/buttons/parents_icon_1.png";
    static constexpr std::string_view Image_Common_Parents_Button2 = "common/chrome/buttons/parents_icon_3.png";
    static constexpr std::string_view Image_Common_Score_Button = "common/chrome/buttons/score_button.png";
    static constexpr std::string_view Image_Common_Score_Button_Small = "common/chrome/buttons/score_button_small.png";
    static constexpr std::string_view Image_Common_Score_Star = "common/chrome/app/score_star.png";
    // The same file serves Image_Common_selectedMusicButton below, so a new picture at this path
    // changes what both constants show. To make the two states differ, one constant needs another
    // path.
    static constexpr std::string_view Image_Common_normalMusicButton = "common/chrome/buttons/volume_button_1.png";
    static constexpr std::string_view Image_Common_DisabledMusicButton =
        "common/chrome/buttons/volume_off_button_1.png";
    // In this set the music pictures are called "volume" and the sound pictures "voice". In the
    // _v1 set below, "volume" means sound, so go by the identifier and not by the file name.
    static constexpr std::string_view Image_Common_normalSoundButton = "common/chrome/buttons/voice_on_button.png";
    static constexpr std::string_view Image_Common_DisabledSoundButton = "common/chrome/buttons/voice_off_button.png";
    static constexpr std::string_view Image_Common_NormalMusicButton_v1 =
        "common/chrome/parents_section/parents_button_music.png";
    static constexpr std::string_view Image_Common_DisabledMusicButton_v1 =
        "common/chrome/parents_section/parents_button_music_disabled.png";
    static constexpr std::string_view Image_Common_NormalSoundButton_v1 =
        "common/chrome/parents_section/parents_button_volume.png";
    static constexpr std::string_view Image_Common_DisabledSoundButton_v1 =
        "common/chrome/parents_section/parents_button_volume_disabled.png";
    static constexpr std::string_view Image_Common_MusicSoundBackground =
        "common/chrome/parents_section/parents_button_background_blue.png";
    static constexpr std::string_view Image_Common_Fwd = "app/common/right_navigation_button_1.png";
    static constexpr std::string_view Image_Common_Bwd = "app/common/left_navigation_button_1.png";
    static constexpr std::string_view Image_Common_HomeBigPlay_Button = "app/common/quiz_time_button.png";
    static constexpr std::string_view Image_Common_HomeBigPlay_Button2 = "common/chrome/buttons/quiz_time_button_1.png";
    static constexpr std::string_view Image_Common_PlayButton_Background = "app/common/quiztime_frame.png";
    static constexpr std::string_view Image_App_HomePage_logo = "app/common/titlelogo.png";
    static constexpr std::string_view Image_Common_Quit_Button = "common/chrome/buttons/cancel_button.png";
    static constexpr std::string_view Image_Common_Share_Button = "app/common/share_button_1.png";
    static constexpr std::string_view Image_Common_WH_Logo_Button = "app/common/logo_homescreen.png";
    static constexpr std::string_view Image_Common_firefly = "common/chrome/quiz/firefly.png";
    static constexpr std::string_view Image_Common_moreGames = "common/chrome/buttons/more_games_button_1.png";
    // Of the maker's other apps.
    static constexpr std::string_view Image_Common_Button_QuizNext = "common/chrome/buttons/next_button_2.png";
    static constexpr std::string_view Image_Common_Button_QuizTitleBar = "common/chrome/quiz/quiz_title_box.png";
    static constexpr std::string_view Image_Common_selectedMusicButton = "common/chrome/buttons/volume_button_1.png";
    // Equal to Image_Common_normalSoundButton, character for character. Code that compares paths
    // can't tell the normal state from the selected one.
    static constexpr std::string_view Image_Common_selectedSoundButton = "common/chrome/buttons/voice_on_button.png";
    static constexpr std::string_view Image_Splash_Screen = "app/common/splash_screen.png";
    static constexpr std::string_view Image_Splash_Screen_Core = "app/common/splash_screen_620x300.png";
    // Not a path yet but a pattern: {0} has to be replaced before loading. With 3 put in, it gives
    // "app/common/splash/logo_animation/splash_screen_bird_3.png". Passed on as it stands, it
    // would ask for a file with braces in its name.
    static constexpr std::string_view Image_Splash_Screen_Bird_Format =
        "app/common/splash/logo_animation/splash_screen_bird_{0}.png";
    static constexpr std::string_view Image_Splash_Screen_Cloud =
        "app/common/splash/logo_animation/splash_screen_cloud.png";
    static constexpr std::string_view Image_Common_SchoolBus = "app/common/schoolBus.png";
    static constexpr std::string_view Image_Common_PlayButton_Left_Frame = "app/common/quiztime_left_frame.png";
    static constexpr std::string_view Image_Common_PlayButton_Right_Frame = "app/common/quiztime_right_frame.png";
    static constexpr std::string_view Image_App_HomePage_BG = "app/common/background.png";
    // The everyday logo is in "app/common/" and this one in "common/chrome/buttons/", so moving
    // one folder doesn't take both along.
    static constexpr std::string_view Image_Common_WH_Logo_Christmas_Button =
        "common/chrome/buttons/logo_christmas.png";
    static constexpr std::string_view Image_Common_Button_Next_Small = "common/chrome/buttons/next_button_small.png";
    static constexpr std::string_view Image_Common_Button_Back_Small = "common/chrome/buttons/back_button_small.png";
    static constexpr std::string_view Image_TA_Button_Home = "common/chrome/buttons/home_button_4.png";
    static constexpr std::string_view Image_TA_Button_QuizHome = "common/chrome/buttons/next_button_3.png";
};

}  // namespace WhApp::Common
