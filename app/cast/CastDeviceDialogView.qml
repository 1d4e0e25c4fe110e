import Kivora.Cast

CastPickerSheet {
    id: view

    required property string url
    required property string title

    picker: CastDeviceDialog {
        route: view.route
        url: view.url
        title: view.title
    }
}
