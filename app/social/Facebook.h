// What is known of the user who is signed in, kept over restarts: the profile, those of friends and other players,
// their scores, and a score that is still to be posted. Signing out forgets the people.
#pragma once

#include "common/Singleton.h"
#include "social/Data.h"
#include "social/Request.h"
#include "social/Session.h"

namespace WhApp::Social {

inline constexpr std::string_view FacebookLoginStatusChangedNotification = "FacebookLoginStatusChangedNotification";
inline constexpr std::string_view FacebookUserDetailDidFetchNotification = "FacebookUserDetailDidFetchNotification";
// These two also after a failure.
inline constexpr std::string_view FacebookFriendsDidFetchNotification = "FacebookFriendsDidFetchNotification";
inline constexpr std::string_view FacebookScoresDidFetchNotification = "FacebookScoresDidFetchNotification";

class Facebook : public Singleton<Facebook> {
public:
    void start();   // takes up a new active session
    void reload();  // as after a restart: reads the file, and forgets what is under way
    void sessionStatusCallback(Session* session, const SessionError* error);
    void purgeData();

    // --- copies of what is stored; null for somebody unknown
    GraphUser* getUser() const;
    GraphUser* getFriend(std::string_view id) const;
    GraphList<GraphUser> getFriends() const;  // all but the user

    // --- fetching and storing. Who asks while the same is being fetched gets that answer too.
    void fetchUserDetails(Request::UserCallback callback);
    void fetchFriends(Request::ListCallback<GraphUser> callback);
    void fetchScores(Request::ListCallback<GraphScore> callback);

    void saveUserDetail(const GraphUser* user);
    void saveFriend(const GraphUser* user);  // doesn't write the file
    void didFetchUserDetail(const GraphUser* user) { saveUserDetail(user); }
    void didFetchFriends(const GraphList<GraphUser>& friends);
    void didFetchScores(const GraphList<GraphScore>& scores);

    // --- the user's score. It is "dirty" until the network has it, or a better one.
    void postScore(std::int64_t score);    // if it beats the network's
    void doPostScore(std::int64_t score);  // in any case
    void setDirtyScore(std::int64_t score);
    std::int64_t getDirtyScore() const;  // 0 when there is none
    void clearDirtyScore();

private:
    friend class Singleton<Facebook>;
    Facebook();
    // The answer is dropped when the user has signed out meanwhile.
    template <class Heard>
    auto forThisUser(Heard heard);
    void endUserFetch(int outcome, GraphUser* user);
    void endFriendsFetch(int outcome, const GraphList<GraphUser>& friends);
    void endScoresFetch(int outcome, const GraphList<GraphScore>& scores);
    void settleScore(std::int64_t score);

    Data data_;
    int signOuts_ = 0;
    // Not empty while the request is under way.
    std::vector<Request::UserCallback> waitingForUser_;
    std::vector<Request::ListCallback<GraphUser>> waitingForFriends_;
    std::vector<Request::ListCallback<GraphScore>> waitingForScores_;
};

}  // namespace WhApp::Social
