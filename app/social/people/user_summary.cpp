/*
 * Reads a person from a JSON record; `unknown` stands in for the username alone.
 */
#include "app/social/people/user_summary.h"

UserSummary readUserSummary(const Json& user, const QString& unknown) {
    return {.userId = intAt(user, "id"),
            .username = textAt(user, "username", unknown),
            .avatarUrl = textAt(user, "avatar_url")};
}
