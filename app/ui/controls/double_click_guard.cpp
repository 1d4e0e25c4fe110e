#include "app/ui/controls/double_click_guard.h"

void DoubleClickGuard::componentComplete() {
    // A button that is asked for double clicks no longer counts them as two.
    connect(parent(), SIGNAL(clicked()), this, SLOT(noteClick()));
    connect(parent(), SIGNAL(doubleClicked()), this, SLOT(noteDoubleClick()));
}

void DoubleClickGuard::noteDoubleClick() {
    if (wasClicked_)
        QMetaObject::invokeMethod(parent(), "clicked");
}
