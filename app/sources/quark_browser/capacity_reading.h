#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/quark_drive_client.h"
#include "platform/async/latest_run.h"

/// How full the drive is, asked once and again for another account. Nothing is known when it could not be
/// had.
class QuarkCapacityReading : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QuarkCapacity capacity READ capacity NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    /// Whose drive it is.
    Q_PROPERTY(QString userName READ userName NOTIFY changed)
    Q_PROPERTY(bool isVip READ isVip NOTIFY changed)

public:
    const QuarkCapacity& capacity() const { return capacity_; }
    bool isLoading() const { return isLoading_; }
    QString userName() const;
    bool isVip() const { return session().isVip(); }

signals:
    void changed();

private:
    void opened() override;
    Task<> load();
    Task<Json> read();
    QuarkSession& session() const { return app<QuarkDriveClient>().session(); }

    QuarkCapacity capacity_;
    bool isLoading_ = true;
    LatestRun newest_;
};
