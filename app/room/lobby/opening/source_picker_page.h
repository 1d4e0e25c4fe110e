#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/opening/source_options.h"

/// The "片源" section of the home page: every place where something to watch can be found. Owned by its view.
class SourcePickerPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool canSearch READ canSearch NOTIFY changed)
    /// Where the search looks; empty when there is nothing to say.
    Q_PROPERTY(QString searchCaption READ searchCaption NOTIFY changed)
    Q_PROPERTY(QList<SourceOption> linkTools READ linkTools NOTIFY changed)
    Q_PROPERTY(QList<SourceOption> library READ library NOTIFY changed)
    Q_PROPERTY(QList<SourceOption> animeTools READ animeTools NOTIFY changed)
    Q_PROPERTY(bool isMediaServerConnected READ isMediaServerConnected NOTIFY changed)

public:
    bool canSearch() const;
    QString searchCaption() const;
    QList<SourceOption> linkTools() const { return listLinkTools(context()); }
    QList<SourceOption> library() const;
    QList<SourceOption> animeTools() const;
    bool isMediaServerConnected() const;

signals:
    void changed();

private:
    void opened() override;
    bool isOn(const char* feature) const;
};
