import QtQuick
import Kivora.Ui

SheetFrame {
    SampleRows { width: parent.width }
}
