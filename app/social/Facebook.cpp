#include "social/Facebook.h"

#include "services/FileUtils.h"

namespace WhApp::Social {

namespace {

constexpr std::string_view File = "facebook.plist";
constexpr std::string_view UserId = "__user_id__";
constexpr std::string_view Profiles = "__profiles__";  // by user id
constexpr std::string_view DirtyScore = "__dirty_score__";

std::string profilePath(std::string_view id) {
    return PathBuilder(Profiles).append(id).build();
}

std::string profilePath(std::string_view id, std::string_view field) {
    return PathBuilder(profilePath(id)).append(field).build();
}

// True for the first, who has to send the request.
template <class Callback>
bool join(std::vector<Callback>& waiting, Callback callback) {
    waiting.push_back(std::move(callback));
    return waiting.size() == 1;
}

template <class Callback, class Answer>
void tell(std::vector<Callback>& waiting, int outcome, const Answer& answer) {
    for (const Callback& callback : std::exchange(waiting, {}))
        if (callback) callback(outcome, answer);
}

}  // namespace

Facebook::Facebook() {
    reload();
    // The Java side's session outlives the app.
    Session::setStatusCallback([](Session* session, const SessionError* error) {
        getInstance()->sessionStatusCallback(session, error);
    });
}

template <class Heard>
auto Facebook::forThisUser(Heard heard) {
    return [this, heard, signOuts = signOuts_](int outcome, const auto& answer) {
        if (signOuts == signOuts_) heard(outcome, answer);
    };
}

// --- the session

void Facebook::start() {
    Session* session = Session::getActiveSession();
    if (!session) return;
    if (session->getState() == Session::State::CREATED_TOKEN_LOADED)
        session->open(false, {}, DefaultAudience::Usual, LoginBehavior::Silent);
    if (session->isClosed()) purgeData();  // it ran out: the next to sign in may be somebody else
}

void Facebook::reload() {
    data_ = Data(FileUtils::getDocumentPath(File));
    ++signOuts_;
    waitingForUser_.clear();
    waitingForFriends_.clear();
    waitingForScores_.clear();
}

void Facebook::sessionStatusCallback(Session* session, const SessionError*) {
    const auto trace = [](const std::string& note) { logDetail("Facebook::sessionStatusCallback [" + note + "]"); };
    trace(session->isOpened() ? "session is opened" : "State::NOT_LOGIN");
    if (session->isOpened() && data_.getString(UserId).empty()) {
        const auto answered = [this](int, const GraphUser* user) {
            if (user) saveUserDetail(user);
        };
        Request::requestForMe(forThisUser(answered))->execute();
    }
    if (session->isClosed()) {
        trace("session is closed");
        purgeData();
    }
    events().send(FacebookLoginStatusChangedNotification);
}

void Facebook::purgeData() {
    data_.clear(Profiles);
    data_.clear(UserId);
    data_.save();
    ++signOuts_;
    if (!waitingForUser_.empty()) endUserFetch(Outcome::Failed, nullptr);
    if (!waitingForFriends_.empty()) endFriendsFetch(Outcome::Failed, {});
    if (!waitingForScores_.empty()) endScoresFetch(Outcome::Failed, {});
}

// --- what is stored

GraphUser* Facebook::getUser() const {
    return getFriend(data_.getString(UserId));
}

GraphUser* Facebook::getFriend(std::string_view id) const {
    const Value& profile = data_.get(profilePath(id));
    return GraphUser::isPlainId(id) && !profile.isNull() ? GraphObject::of<GraphUser>(profile) : nullptr;
}

GraphList<GraphUser> Facebook::getFriends() const {
    const std::string userId = data_.getString(UserId);
    GraphList<GraphUser> friends;
    for (const auto& [id, profile] : data_.get(Profiles).asMap())
        if (id != userId) friends.push_back(GraphObject::of<GraphUser>(profile));
    return friends;
}

// --- fetching

void Facebook::fetchUserDetails(Request::UserCallback callback) {
    logDetail("Facebook::fetchUserDetails [in]");
    if (!join(waitingForUser_, std::move(callback))) return;
    Request::requestForMe(forThisUser(std::bind_front(&Facebook::endUserFetch, this)))->execute();
    logDetail("Facebook::fetchUserDetails [out]");
}

void Facebook::endUserFetch(int outcome, GraphUser* user) {
    logDetail("Facebook::fetchUserDetails errorcode [" + std::to_string(outcome) + "]");
    if (user) {
        saveUserDetail(user);
        events().send(FacebookUserDetailDidFetchNotification);
    }
    tell(waitingForUser_, outcome, user);
}

void Facebook::fetchFriends(Request::ListCallback<GraphUser> callback) {
    if (join(waitingForFriends_, std::move(callback)))
        Request::requestForFriends(forThisUser(std::bind_front(&Facebook::endFriendsFetch, this)))->execute();
}

void Facebook::endFriendsFetch(int outcome, const GraphList<GraphUser>& friends) {
    if (outcome == Outcome::Done) didFetchFriends(friends);
    tell(waitingForFriends_, outcome, friends);
    events().send(FacebookFriendsDidFetchNotification);
}

void Facebook::fetchScores(Request::ListCallback<GraphScore> callback) {
    if (join(waitingForScores_, std::move(callback)))
        Request::requestForScores(forThisUser(std::bind_front(&Facebook::endScoresFetch, this)))->execute();
}

void Facebook::endScoresFetch(int outcome, const GraphList<GraphScore>& scores) {
    if (outcome == Outcome::Done) didFetchScores(scores);
    tell(waitingForScores_, outcome, scores);
    events().send(FacebookScoresDidFetchNotification);
}

// --- storing

void Facebook::saveUserDetail(const GraphUser* user) {
    const std::string id = user->getString(GraphUser::ID);
    if (!GraphUser::isPlainId(id)) return;
    const std::int64_t score = data_.getLong(profilePath(id, GraphUser::SCORE));
    data_.set(profilePath(id), user->getValue());
    if (score != 0) data_.set(profilePath(id, GraphUser::SCORE), score);
    data_.set(profilePath(id, GraphUser::INSTALLED), true);
    data_.set(UserId, id);
    data_.save();
}

void Facebook::saveFriend(const GraphUser* user) {
    const std::string id = user->getString(GraphUser::ID);
    if (!GraphUser::isPlainId(id)) return;
    const std::int64_t score = data_.getLong(profilePath(id, GraphUser::SCORE));
    data_.set(profilePath(id), user->getValue());
    data_.set(profilePath(id, GraphUser::SCORE), score);
}

void Facebook::didFetchFriends(const GraphList<GraphUser>& friends) {
    for (const GraphUser* user : friends) saveFriend(user);
    data_.save();
}

void Facebook::didFetchScores(const GraphList<GraphScore>& scores) {
    for (const GraphScore* entry : scores) {
        const Value& player = entry->get("user");
        const std::string id = ValueGetter::getString(player, GraphUser::ID);
        if (!GraphUser::isPlainId(id)) continue;
        if (!data_.hasProperty(profilePath(id))) {
            data_.set(profilePath(id), player);
            data_.set(profilePath(id, GraphUser::INSTALLED), true);
        }
        data_.set(profilePath(id, GraphUser::SCORE), entry->getLong("score"));
    }
    data_.save();
}

// --- the user's score

void Facebook::postScore(std::int64_t score) {
    setDirtyScore(score);
    data_.save();
    const auto compare = [this, score](int outcome, const GraphList<GraphScore>& known) {
        if (outcome != Outcome::Done) return;
        if (known.empty() || known.front()->getLong("score") < score)
            doPostScore(score);
        else
            settleScore(score);
    };
    Request::requestForMyScore(forThisUser(compare))->execute();
}

void Facebook::doPostScore(std::int64_t score) {
    const auto answered = [this, score](int, bool succeeded) {
        if (succeeded) settleScore(score);
    };
    Request::requestForPostScore(score, answered)->execute();
}

void Facebook::settleScore(std::int64_t score) {
    if (getDirtyScore() > score) return;  // a better one came meanwhile
    clearDirtyScore();
    data_.save();
}

void Facebook::setDirtyScore(std::int64_t score) {
    data_.set(DirtyScore, score);
}

std::int64_t Facebook::getDirtyScore() const {
    return data_.getLong(DirtyScore);
}

void Facebook::clearDirtyScore() {
    data_.clear(DirtyScore);
}

}  // namespace WhApp::Social
