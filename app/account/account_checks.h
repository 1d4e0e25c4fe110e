#pragma once

#include "app/ui/controls/form_field.h"

/// What may be typed into the account forms. Each check gives the sentence for the person, or nothing.

bool isEmailAddress(const QString& text);

TextPair checkIdentifier(const QString& text);
TextPair checkSignInPassword(const QString& text);
TextPair checkUsername(const QString& text);
TextPair checkEmail(const QString& text);
TextPair checkCode(const QString& text);
TextPair checkNewPassword(const QString& text);
TextPair checkCurrentPassword(const QString& text);
/// The address that is to take the place of the current one.
TextPair checkReplacementEmail(const QString& text, const QString& currentEmail);

/// The code in a friend's message that was pasted whole; any other text as it is.
QString invitationCodeIn(const QString& text);
