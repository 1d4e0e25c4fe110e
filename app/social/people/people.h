#pragma once

class AppContext;

/// Profiles and the lists of people: "UserProfilePage", "ProfileEditPage", "FollowListPage", "BlacklistPage",
/// "DiscoverUsersPage" and "UserLeaderboardPage".
void addPeople(AppContext& context);
