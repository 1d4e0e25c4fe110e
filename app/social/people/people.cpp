/*
 * Adds the profile saver to the app's context, then registers with the navigator which view opens
 * under each page name, three of them as dialogs.
 */
#include "app/social/people/people.h"

#include "app/core/navigator.h"
#include "app/social/people/profile_saver.h"

void addPeople(AppContext& context) {
    context.add<ProfileSaver>(context);
    const PagesOf pages(context.get<Navigator>(), "Kivora/People");
    pages.add("UserProfilePage", "UserProfilePageView");
    pages.add("ReportUserDialog", "ReportUserDialog", Route::Dialog);
    pages.add("ProfileEditPage", "ProfileEditPageView");
    // PhotoSource::choose() opens this name and the next and waits for their results, so a renamed
    // route must change there too.
    pages.add("PhotoSourceDialog", "PhotoSourceDialog", Route::Dialog);
    pages.add("TakePhotoDialog", "TakePhotoDialog", Route::Dialog);
    pages.add("FollowListPage", "FollowListPageView");
    pages.add("BlacklistPage", "BlacklistPageView");
    pages.add("DiscoverUsersPage", "DiscoverUsersPageView");
    pages.add("UserLeaderboardPage", "UserLeaderboardPageView");
}
