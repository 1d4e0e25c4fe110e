#pragma once

#include <QObject>
#include <QQmlEngine>

/// Which of many episodes go into a room:
///
///     EpisodeChoice { id: choice; names: view.names; chosen: [view.current] }
///     EpisodeChoiceGrid { choice: choice }
class EpisodeChoice : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QStringList names MEMBER names NOTIFY changed)
    /// A second line for each, such as its length or size; the list is a plain grid without any.
    Q_PROPERTY(QStringList details MEMBER details NOTIFY changed)
    /// The one that plays, which is marked; -1 when it is none of them.
    Q_PROPERTY(int current MEMBER current NOTIFY changed)
    /// Their positions, in the order in which the room gets them.
    Q_PROPERTY(QList<int> chosen READ chosen WRITE setChosen NOTIFY changed)
    /// More cannot be chosen; 0 for no limit.
    Q_PROPERTY(int most MEMBER most NOTIFY changed)
    Q_PROPERTY(bool isAllChosen READ isAllChosen NOTIFY changed)

public:
    QStringList names;
    QStringList details;
    int current = -1;
    int most = 0;
    /// The room plays them as they were clicked, not as they stand in the list.
    bool isInClickOrder = false;
    /// The first one takes the place of the last that is taken away.
    bool isNeverEmpty = false;

    const QList<int>& chosen() const { return chosen_; }
    void setChosen(const QList<int>& chosen);
    /// As many as there can be.
    bool isAllChosen() const { return chosen_.size() == mostPossible(); }

    Q_INVOKABLE void toggle(int index);
    Q_INVOKABLE void chooseAll();
    Q_INVOKABLE void chooseNone() { setChosen({}); }

signals:
    void changed();

private:
    qsizetype mostPossible() const {
        return most > 0 ? std::min<qsizetype>(most, names.size()) : names.size();
    }

    QList<int> chosen_;
};
