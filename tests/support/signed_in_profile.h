#pragma once

#include <QString>

/// Makes a profile folder in which the service's demo account is signed in, so that a client starts at home.
/// The token stands in it as an old version of the client would have left it: the client takes it over.
void writeSignedInProfile(const QString& origin, const QString& folder);
