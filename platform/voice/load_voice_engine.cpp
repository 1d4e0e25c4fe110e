#include "platform/voice/load_voice_engine.h"

#include "platform/async/failure.h"

#include <QFileInfo>
#include <QLibrary>

#include <dlfcn.h>

std::unique_ptr<VoiceMediaEngine> loadVoiceEngine() {
    // It lies beside the library, or the program, that this function is part of.
    Dl_info self = {};
    dladdr(reinterpret_cast<void*>(&loadVoiceEngine), &self);
    QLibrary module(QFileInfo(QString::fromLocal8Bit(self.dli_fname)).absolutePath() +
                    QStringLiteral("/voice.so"));
    const auto make = reinterpret_cast<VoiceMediaEngine* (*)()>(module.resolve("kivoraVoiceEngine"));
    if (!make)
        throw Failure(module.errorString());
    return std::unique_ptr<VoiceMediaEngine>(make());
}
