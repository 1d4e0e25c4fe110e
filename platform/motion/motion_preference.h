#pragma once

#include "platform/motion/system_motion.h"

#include <QObject>

/// Whether the person asked the system for less motion. It follows the desktop's setting while the client
/// runs. KIVORA_REDUCED_MOTION=1 or 0 in the environment decides instead, for tests and pictures.
/// Lives on the UI thread.
class MotionPreference : public QObject {
    Q_OBJECT

public:
    MotionPreference();

    bool isReduced() const { return isReduced_; }

signals:
    void changed();

private:
    void take(bool isReduced);

    std::unique_ptr<SystemMotion> system_;
    bool isReduced_ = false;
};
