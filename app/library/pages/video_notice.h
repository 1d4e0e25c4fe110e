#pragma once

#include "app/core/screen.h"

/// The warning not to trust what videos advertise. It can be closed from three days after it was first
/// shown, and then never comes back.
class VideoNotice : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isShown READ isShown NOTIFY changed)
    Q_PROPERTY(bool isClosable READ isClosable NOTIFY changed)

public:
    bool isShown() const { return isShown_; }
    bool isClosable() const { return isClosable_; }

    Q_INVOKABLE void dismiss();

signals:
    void changed();

private:
    void opened() override;

    bool isShown_ = false;
    bool isClosable_ = false;
};
