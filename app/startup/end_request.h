#pragma once

class QObject;

/// Ends the client as its close button does when the system asks it to end, as at a logout. Who asks a second
/// time ends it at once. While the owner lives.
void quitWhenAskedToEnd(QObject* owner);
