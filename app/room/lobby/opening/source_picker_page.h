#pragma once

#include "app/core/screen.h"
#include "app/room/lobby/opening/source_options.h"
#include "app/ui/lists/steady_rows.h"

/// The "片源" section of the home page: every place where something to watch can be found. Owned by its view.
class SourcePickerPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool canSearch READ canSearch NOTIFY changed)
    /// Where the search looks; empty when there is nothing to say.
    Q_PROPERTY(QString searchCaption READ searchCaption NOTIFY changed)
    /// Each a SourceOption.
    Q_PROPERTY(QAbstractListModel* linkTools READ linkTools CONSTANT)
    Q_PROPERTY(QAbstractListModel* library READ library CONSTANT)
    Q_PROPERTY(QAbstractListModel* animeTools READ animeTools CONSTANT)
    Q_PROPERTY(bool isEmpty READ isEmpty NOTIFY changed)
    Q_PROPERTY(bool isMediaServerConnected READ isMediaServerConnected NOTIFY changed)

public:
    bool canSearch() const;
    QString searchCaption() const;
    QAbstractListModel* linkTools() { return &linkTools_; }
    QAbstractListModel* library() { return &library_; }
    QAbstractListModel* animeTools() { return &animeTools_; }
    bool isEmpty() const;
    bool isMediaServerConnected() const;

signals:
    void changed();

private:
    void opened() override;
    void update();
    QList<SourceOption> listLibrary() const;
    QList<SourceOption> listAnimeTools() const;
    bool isOn(const char* feature) const;

    SteadyRows<SourceOption> linkTools_, library_, animeTools_;
};
