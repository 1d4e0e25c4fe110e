#pragma once

class Navigator;

/// "/login", "/register", "ChangeEmailPage" and the dialogs of the account screen.
void addAccountPages(Navigator& navigator);
