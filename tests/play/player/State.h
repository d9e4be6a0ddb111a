// What the player remembers during one story, and the files by which the story's process tells the test.
#pragma once

#include "platform/PlatformInteropBase.h"
#include "tests/play/Player.h"
#include "tests/play/player/Album.h"
#include "tests/play/player/Ears.h"

#include <filesystem>

namespace play {

// Ends the story; the failure has been told.
struct StoryOver {};

// Beside the tablet's folder. The log's details begin with a tab.
inline std::string logOf(const std::string& data) {
    return data + ".log";
}
inline std::string whyOf(const std::string& data) {  // why the story was ended
    return data + ".why";
}
inline std::string standInCache() {
    return std::filesystem::absolute("build/stand-ins");
}
// Lines of the log.
inline constexpr std::string_view MissingMark = "Missing content: ", AllowedMark = "\tThe story allows missing ",
                                  KilledMark = "\tThe story kills the app";

// The desktop's platform, which also keeps the analytics events.
struct ReportingPlatform : WhApp::PlatformInteropBase {
    void logGoogleAnalyticsEvent(WhApp::EventType type, WhApp::EventParameters* parameters) override;
    void logFBAEvent(WhApp::EventType type, const WhApp::EventParameters& parameters) override;
    void sendFBAEvent(const std::string& type, const WhApp::EventParameters& parameters) override;
    std::vector<Report> reports;
};

// Of the hand that holds the tablet: in some stories it lies on the screen's edge. It takes hold of each page anew, and
// makes room for a finger that wants to touch just there.
struct Thumb {
    bool rests = false, isDown = false;
    const engine::Node* page = nullptr;  // that it holds
    void trembles(long step);
    bool makesRoomFor(engine::Point point);  // false: it needn't
};

struct Player::State {
    std::string data;
    unsigned seed = 0;
    float playedLimit = 0;
    int earlierFailures = 0;  // of the test's other stories
    long steps = 0;
    std::int64_t clockAhead = 0;
    std::map<int, engine::Point> fingers;  // that are down
    Thumb thumb;
    Texts sounds, events;       // since the last touch,
    std::size_t firstClip = 0;  // and likewise
    int quizzesFinished = 0;
    Ears ears;
    ReportingPlatform platform;
    std::unique_ptr<Album> album;  // only for a sheet
};

}  // namespace play
