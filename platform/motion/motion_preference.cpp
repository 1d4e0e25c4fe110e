/*
 * Takes the value either from the environment, once, or from the system's watcher, and emits
 * changed() only when it differs.
 */
#include "platform/motion/motion_preference.h"

MotionPreference::MotionPreference() {
    if (qEnvironmentVariableIsSet("KIVORA_REDUCED_MOTION"))
        isReduced_ = qEnvironmentVariableIntValue("KIVORA_REDUCED_MOTION") != 0;
    else
        system_ = SystemMotion::watch([this](bool isReduced) { take(isReduced); });
}

void MotionPreference::take(bool isReduced) {
    if (isReduced == isReduced_)
        return;
    isReduced_ = isReduced;
    emit changed();
}
