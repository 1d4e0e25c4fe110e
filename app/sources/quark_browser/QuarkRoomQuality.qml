import QtQuick
import Kivora.QuarkBrowser
import Kivora.RoomMaking
import Kivora.Ui

/// The drive's own row in the form for a new room. It answers with the quality.
Column {
    id: row

    required property SourceRoomForm form
    property var fids: []

    spacing: 8

    QuarkQualityProbe {
        id: probe

        fids: row.fids
        quality: row.form.extra
        onChanged: row.form.extra = quality
    }
    Binding {
        target: row.form
        property: "isExtraPending"
        value: probe.isProbing
    }
    SectionTitle {
        width: parent.width
        title: "清晰度"
    }
    QuarkQualityProbePanel {
        width: parent.width
        probe: probe
    }
}
