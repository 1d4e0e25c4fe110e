import QtQuick
import QtMultimedia
import Kivora.Ui

/// Takes a photo and keeps it in the file. Closes with its path.
AppDialog {
    id: dialog

    required property string file
    property string problem

    /// On a tablet, what lies before the person and not the person.
    function bestCamera(): var {
        for (let index = 0; index < devices.videoInputs.length; ++index)
            if (devices.videoInputs[index].position === CameraDevice.BackFace)
                return devices.videoInputs[index]
        return devices.defaultVideoInput
    }

    title: "拍照"
    preferredWidth: 560
    canAccept: capture.readyForCapture
    onAccepted: capture.captureToFile(dialog.file)
    actions: [
        TextButton {
            text: "取消"
            onClicked: dialog.route.close()
        },
        FilledButton {
            iconName: "photo_camera"
            text: "拍照"
            enabled: dialog.canAccept
            onClicked: dialog.accepted()
        }
    ]

    MediaDevices { id: devices }
    CaptureSession {
        videoOutput: picture
        camera: Camera {
            active: true
            cameraDevice: dialog.bestCamera()
            onErrorOccurred: (error, message) => dialog.problem = message
        }
        imageCapture: ImageCapture {
            id: capture

            onImageSaved: (request, path) => dialog.route.close(path)
            onErrorOccurred: (request, error, message) => dialog.problem = message
        }
    }
    Rectangle {
        width: parent.width
        height: width * 0.75
        radius: Theme.radiusMedium
        color: "black"

        VideoOutput {
            id: picture

            anchors.fill: parent
        }
        AppText {
            anchors { left: parent.left; right: parent.right; margins: 24; verticalCenter: parent.verticalCenter }
            text: dialog.problem || (devices.videoInputs.length === 0 ? "没有可用的摄像头" : "")
            color: "white"
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
    }
}
