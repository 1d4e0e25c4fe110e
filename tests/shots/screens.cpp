#include "tests/shots/screens.h"

const std::vector<Screen>& screens() {
    static const std::vector<Screen> all{
        {.name = "sign-in", .isSignedIn = false},
        {.name = "register", .page = "/register", .isSignedIn = false},
        {.name = "reset-password", .page = "ResetPasswordDialog", .isSignedIn = false},
        {.name = "code-sign-in", .page = "CodeLoginDialog", .isSignedIn = false},
        {.name = "home"},
        {.name = "change-email", .page = "ChangeEmailPage", .arguments = {{"email", "demo@kivora.local"}}},
        {.name = "settings", .page = "SettingsPage"},
        {.name = "title-style", .page = "HomeTitleStyleSheet"},
        {.name = "theme", .page = "ThemeSettingsPage"},
        {.name = "language", .page = "LanguageSettingsPage"},
        {.name = "about", .page = "AboutPage"},
        {.name = "contact", .page = "ContactSheet"},
        {.name = "crash-log", .page = "CrashLogPage"},
        {.name = "loading-animation", .page = "LoadingAnimationSettingsPage"},
        {.name = "starter-guide", .page = "StarterGuidePage"},
    };
    return all;
}
