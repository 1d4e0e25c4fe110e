#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/opening/source_options.h"

/// Asks where the video of a new room comes from. Owned by its view.
class SourcePickerSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The usual ones, the first of them highlighted when it is a person's own drive.
    Q_PROPERTY(QList<SourceOption> mainOptions READ mainOptions CONSTANT)
    Q_PROPERTY(QList<SourceOption> moreOptions READ moreOptions CONSTANT)
    /// Ready-made videos to begin with.
    Q_PROPERTY(QVariantList starters READ starters CONSTANT)

public:
    QList<SourceOption> mainOptions() const;
    QList<SourceOption> moreOptions() const;
    QVariantList starters() const;
    Q_INVOKABLE void createFromStarter(const QVariantMap& entry);
};
