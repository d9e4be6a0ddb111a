// What follows from the stored score: praise, star badges and the days of the progress graph.

#include "common/Utilities.h"
#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/QuizStatsSchema.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/ResourceLoader.h"

#include <ctime>

namespace WhApp::Quiz {

namespace {

// Turns the score in appScore_ into what child and parents see: a line of praise, a badge of three
// stars, the days of the progress graph and a row of numbers for each quiz. The praise and the
// badge pictures come from the fixed tables and choices at the top, which the methods below look
// up by star count or StarTypes. Only updateProgressGraphData changes the score, and it leaves the
// storing to its caller. The praise is kept in currentKudos_, so that a pointer to it can be
// handed out.
struct Kudos {
    int stars;
    std::string_view textId;
    std::string_view audioId;
};
// The star count is what groups the rows: two share 1 star, six share 2 and four share 3. A row
// added here joins the choice of its group without further changes.
constexpr Kudos allKudos[] = {
    {1, "text_goodjob", "applause_goodjob_1"},
    {1, "text_greatjob", "applause_greatjob_1"},
    {2, "text_bravo", "applause_bravo_1"},
    {2, "text_terrific", "applause_terrific_1"},
    {2, "text_intelligent", "applause_intelligent_1"},
    {2, "text_superjob", "applause_superjob_1"},
    {2, "text_youdidit", "applause_youdid_1"},
    {2, "text_welldone", "applause_amazing_1"},
    {3, "text_brilliant", "applause_brilliant_0"},
    {3, "text_phenomenal", "applause_phenomenal_0"},
    {3, "text_excellent", "applause_excellent_0"},
    {3, "text_champ", "applause_youchamp_1"},
};

// An empty frame also changes the layout: the badge then takes its size from the star picture, and
// the middle star hangs lower and tilted.
struct BadgeLook {
    std::string_view lit;
    std::string_view dark;
    std::string_view frame;  // behind the stars, and as large as the badge
};
BadgeLook badgeLook(StarTypes type) {
    switch (type) {
        case StarTypes::App:
            return {"common/chrome/app/star_yellow_00.png", "common/chrome/app/star_dark_00.png",
                    "common/chrome/app/star_background_frame.png"};
        case StarTypes::Scene189:
            return {"common/scenes/scene189/star_enable.png", "common/scenes/scene189/star_disable.png", ""};
        case StarTypes::Train:
            return {"common/scenes/scene197/rws197_star_enable.png", "common/scenes/scene197/rws197_star_disable.png",
                    ""};
        case StarTypes::Submarine:
            return {"common/scenes/scene215/star_enable.png", "common/scenes/scene215/star_disable.png", ""};
    }
    return {};
}

// The local date as one number that can be compared and stored: 5 March 2024 gives 20240305. The
// additions are needed because tm_year counts from 1900 and tm_mon from 0.
int dateStampOfToday() {
    const std::time_t now = wallMilliseconds() / 1000;
    std::tm day{};
    localtime_r(&now, &day);
    return (day.tm_year + 1900) * 10000 + (day.tm_mon + 1) * 100 + day.tm_mday;
}

}  // namespace

const KudosInfo* QuizManager::getKudosInfoFromStar(int stars) {
    std::vector<const Kudos*> group;
    for (const Kudos& kudos : allKudos)
        if (kudos.stars == stars) group.push_back(&kudos);
    // A count without rows, such as 0 or 4, has to leave here, as the next line needs something to
    // pick from.
    if (group.empty()) return nullptr;
    const Kudos& picked = *anyOf(group);
    currentKudos_ = {ResourceLoader::getInstance()->getLocString(picked.textId), std::string(picked.audioId)};
    return &*currentKudos_;
}

Node* QuizManager::getQuizScoreBadge(const std::string& quizId, StarTypes type) const {
    const QuizMetaInfo* quiz = getQuizInfo(quizId);
    // A quiz without a complexity still gets its badge once stars are recorded for it.
    if (!quiz || (quiz->complexity.empty() && getQuizEarnedStars(quizId) == 0)) return nullptr;
    const BadgeLook look = badgeLook(type);
    const Size star = Utilities::getSpriteDimensions(look.lit);
    // Without a frame, a star of 40 by 40 gives a badge of 100 by 20.
    const Size size =
        look.frame.empty() ? Size{star.width * 2.5f, star.height * 0.5f} : Utilities::getSpriteDimensions(look.frame);
    Layout* badge = Layout::create();
    badge->setContentSize(size);
    if (!look.frame.empty()) {
        ImageView* frame = ImageView::create(look.frame);
        frame->setPosition(size.center());
        badge->add(frame);
    }

    // At least 1, because it divides below and a quiz that was never finished has no possible
    // stars yet.
    const int possible = std::max(1, getQuizTotalStars(quizId));
    // This is 3 * earned / possible plus a half, in whole numbers. 5 of 9 stars give (30 + 9) / 18
    // = 2 lit ones, and 1 of 9 gives 15 / 18 = 0.
    const int lit = (6 * getQuizEarnedStars(quizId) + possible) / (2 * possible);  // the nearest whole star
    const Point corner{0, size.height / 2};
    const GridSchema places =
        LayoutHelper::getLocationsInGrid(corner, size.height, size.width, LayoutGrid::Regular, 1, 3);
    for (int i = 0; i < 3; ++i) {
        ImageView* view = ImageView::create(i < lit ? look.lit : look.dark);
        Point place = places.cells[std::size_t(i)];
        const bool hangs = look.frame.empty() && i == 1;
        place.y -= hangs ? size.height : size.height / 2;
        if (hangs) view->setRotation(36);
        view->setPosition(place);
        badge->add(view);
    }
    return badge;
}

void QuizManager::updateProgressGraphData(const QuizStatsSchema& stats) {
    constexpr std::size_t maxDays = 10;
    auto& days = appScore_.progressGraphData;
    const int today = dateStampOfToday();
    // Only the last entry is compared with today, so the list has to stay in order with the newest
    // day at its end.
    if (days.empty() || days.back().dateStamp != today) {
        // Leaves nine days, so that the one added next makes ten. A longer stored list is cut to
        // the same length.
        if (days.size() >= maxDays) days.erase(days.begin(), days.end() - (maxDays - 1));
        days.push_back({.dateStamp = today});
    }
    ProgressGraphSchema& day = days.back();
    // Each quiz counts alike. One without right answers, such as a picture to colour, says nothing about accuracy.
    if (stats.correctAttempts > 0) {
        const float accuracy = 100.f * float(stats.correctAttempts) / float(stats.totalAttempts);
        // The number of today's quizzes that the stored average stands for. It has to be taken
        // before the counters below go up, or the new quiz would weigh twice.
        const int counted = std::max(day.nQuizPlayed - day.nQuizWithoutAttempts, 0);
        // An average of 80 over two quizzes and a new one with 50 give 50 + 160 = 210, and so 70
        // over three.
        const float sum = accuracy + float(day.accuracyPercentage * counted);
        // Rounded: cut off, it would sink a little with each quiz.
        day.accuracyPercentage = int(std::lrint(sum / float(counted + 1)));
    } else {
        ++day.nQuizWithoutAttempts;
    }
    ++day.nQuizPlayed;
}

// Quizzes that were never played have a row too, since pullScoreFromDisk gives each available quiz
// an entry.
std::vector<QuizStats> QuizManager::getAllQuizStatsForParentsSection() const {
    std::vector<QuizStats> rows;
    for (const auto& [id, quiz] : appScore_.quizList)
        rows.push_back({.id = id,
                        .totalAttempts = quiz.totalAttempts,
                        .correctAttempts = quiz.correctAttempts,
                        .wrongAttempts = quiz.wrongAttempts,
                        .totalTimeSpent = quiz.totalTimeSpent,
                        .nQuizPlayed = quiz.nQuizPlayed});
    return rows;
}

}  // namespace WhApp::Quiz
