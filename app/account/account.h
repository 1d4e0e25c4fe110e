#pragma once

class AppContext;

/// Who one is: SignIn, and the screens "/login", "/register", "ChangeEmailPage" with their dialogs.
void addAccount(AppContext& context);
