#pragma once

#include "app/core/screen.h"
#include "app/sources/quark/drive_entries.h"

/// The pictures of a folder, one at a time. Each has an address that the drive gives out when it is asked;
/// those beside the one on screen are asked for ahead.
class QuarkImageViewer : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Entries of the drive. Set once.
    Q_PROPERTY(QVariantList images MEMBER images_)
    Q_PROPERTY(int index READ index WRITE setIndex NOTIFY changed)
    Q_PROPERTY(int count READ count NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString fid READ fid NOTIFY changed)
    /// Empty until it is there.
    Q_PROPERTY(QString url READ url NOTIFY changed)
    /// How large its file may be: as large as the drive says.
    Q_PROPERTY(int mostBytes READ mostBytes NOTIFY changed)
    Q_PROPERTY(bool hasFailed READ hasFailed NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    int index() const { return index_; }
    void setIndex(int index);
    int count() const { return int(images_.size()); }
    QString title() const;
    QString fid() const { return idAt(index_); }
    QString url() const { return urls_.value(fid()); }
    int mostBytes() const;
    bool hasFailed() const { return failed_.contains(fid()); }
    bool isSaving() const { return isSaving_; }

    Q_INVOKABLE void retry();
    Q_INVOKABLE void save() { saveCurrent(); }

signals:
    void changed();

private:
    void opened() override {
        emit changed();
        fetchAround();
    }
    QuarkEntry image() const { return images_.value(index_).value<QuarkEntry>(); }
    QString idAt(int index) const { return images_.value(index).value<QuarkEntry>().fid(); }
    void fetchAround();
    Task<> fetch(QString fid);
    Task<> saveCurrent();

    QVariantList images_;
    QHash<QString, QString> urls_;
    QSet<QString> fetching_;
    QSet<QString> failed_;
    int index_ = 0;
    bool isSaving_ = false;
};
