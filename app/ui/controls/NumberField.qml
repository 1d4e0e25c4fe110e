import QtQuick
import Kivora.Ui

/// A number to type, or to count up and down with the buttons and arrow keys:
///
///     NumberField { label: "人数上限"; value: room.maxMembers; from: 2; to: 100; onEdited: value => … }
///
/// It emits `edited` with a number that fits when Enter is pressed or the field is left; what does not fit is said
/// below it and stays with the person. Whoever sends a form asks `isValid` before, or sets `isLive` to hear of each
/// digit.
AppTextField {
    id: root

    required property real value
    property real from: 0
    property real to: 999999
    property real step: 1
    property bool isLive: false

    readonly property real typed: text.trim() === "" ? NaN : Number(text)
    readonly property bool isValid: typed >= from && typed <= to
    readonly property string shownValue: value.toFixed(0)

    signal edited(real value)

    function showValue(): void { text = Qt.binding(() => shownValue) }

    function commit(): void {
        if (!isValid)
            return;
        if (typed !== value)
            edited(typed);
        showValue();
    }
    function count(steps: int): void {
        const start = isNaN(typed) ? value : typed;
        const next = Math.max(from, Math.min(to, Math.round(start + steps * step)));
        if (next !== value)
            edited(next);
        showValue();
    }

    component CountButton: IconButton {
        readonly property bool takesQuickClicks: true

        size: 36
        iconSize: 20
        focusPolicy: Qt.NoFocus
        autoRepeat: true
    }

    text: shownValue
    rightPadding: buttons.width + 10
    errorText: isValid ? "" : `请输入 ${from} 到 ${to} 之间的数`
    isNumber: true
    Accessible.role: Accessible.SpinBox
    onEditingFinished: commit()
    onTypedChanged: {
        if (!isLive || typed === value || !(typed >= from && typed <= to))
            return;
        // What is being written stays as it is until then.
        text = text;
        edited(typed);
    }
    Keys.onUpPressed: count(1)
    Keys.onDownPressed: count(-1)

    Row {
        id: buttons

        anchors { right: parent.right; rightMargin: 6 }
        y: (root.height - root.bottomInset - height) / 2

        CountButton {
            iconName: "remove"
            text: "减少"
            enabled: root.enabled && root.value > root.from
            onClicked: root.count(-1)
        }
        CountButton {
            iconName: "add"
            text: "增加"
            enabled: root.enabled && root.value < root.to
            onClicked: root.count(1)
        }
    }
}
