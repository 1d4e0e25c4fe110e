#pragma once

#include "app/core/screen.h"

/// Which qualities some videos of the drive have, for those who make a room of them: asks the drive about
/// each and proposes the best that all of them have. Part of a form, which has to wait for it.
class QuarkQualityProbe : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Set once: the videos' ids, and what was chosen the last time.
    Q_PROPERTY(QStringList fids MEMBER fids_)
    Q_PROPERTY(QString quality READ quality WRITE setQuality NOTIFY changed)
    Q_PROPERTY(bool isProbing READ isProbing NOTIFY changed)
    /// "正在检测可用画质 3/12".
    Q_PROPERTY(QString progress READ progress NOTIFY changed)
    /// Each with "code", "label" and "count": "8/12", or nothing.
    Q_PROPERTY(QVariantList options READ options NOTIFY changed)
    /// The choice as the options have it: a quality that none of them has counts as "auto".
    Q_PROPERTY(QString shownQuality READ shownQuality NOTIFY changed)
    /// What the choice means for the videos.
    Q_PROPERTY(QString summary READ summary NOTIFY changed)

public:
    const QString& quality() const { return quality_; }
    void setQuality(const QString& quality);
    bool isProbing() const { return isProbing_; }
    QString progress() const;
    QVariantList options() const;
    QString shownQuality() const;
    QString summary() const;

signals:
    void changed();

private:
    void opened() override { probe(); }
    Task<> probe();
    Task<bool> probeOne(QString fid);
    QString proposal() const;
    qsizetype countOf(const QString& quality) const;
    bool isAllKnown() const { return known_.size() == fids_.size(); }
    QStringList offered() const;

    QStringList fids_;
    QString quality_;
    /// The qualities of each video that the drive has told of.
    QHash<QString, QStringList> known_;
    int doneCount_ = 0;
    bool isProbing_ = true;
};
