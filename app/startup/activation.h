#pragma once

#include <QStringList>

class QWindow;

/// A system lets a window come to the front where a person has just clicked for it. A click on a link starts
/// the program once more, so that one hands its leave on to the one that runs, as one argument more.

/// Takes over the leave that this program was started with. To be called before the first thread starts, and
/// before the application object, which forgets it.
void keepActivation();
QString activationArgument();

/// For one that opens no window: the desktop would wait for it with a busy pointer.
void endWithoutWindow();

void bringToFront(QWindow& window, const QStringList& arguments);
