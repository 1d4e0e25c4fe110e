/*
 * Gives ScreensOfFeature the shots of signing in, registering and account changes; all but the
 * change of the email address are drawn without a session.
 */
#include "tests/shots/shots.h"

namespace {

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "sign-in", .isSignedIn = false},
        {.name = "register", .page = "/register", .isSignedIn = false},
        {.name = "reset-password", .page = "ResetPasswordDialog", .isSignedIn = false},
        {.name = "code-sign-in", .page = "CodeLoginDialog", .isSignedIn = false},
        {.name = "change-email", .page = "ChangeEmailPage", .arguments = {{"email", "demo@example.com"}}},
    };
});

} // namespace
