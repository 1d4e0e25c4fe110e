#pragma once

#include "app/core/app_context.h"
#include "app/core/process_settings.h"
#include "platform/async/task.h"

/// The shaders that sharpen films. They come with the client, and the video player reads files only, so they
/// are copied to the person's folder. App-wide.
class ShadersController : public QObject {
    Q_OBJECT

public:
    static ShadersController& of(AppContext& context) {
        auto* existing = context.find<ShadersController>();
        return existing ? *existing
                        : context.add<ShadersController>(context.get<ProcessSettings>().dataFolder);
    }

    explicit ShadersController(const QString& dataFolder)
        : folder_(dataFolder + QStringLiteral("/anime_shaders")) {}

    const QString& folder() const { return folder_; }

    /// Writes those that are missing, cut short or of another version. Fails when they cannot be written.
    Task<> copyShaders() const;

    /// What the player loads for the setting "anime4k_type", in this order: nothing for 1, which is off.
    QStringList shadersFor(int anime4kType) const;

private:
    QString folder_;
};
