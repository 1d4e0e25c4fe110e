import QtQuick
import Kivora.Ui

/// The heading over the rows of one section of a list:
///
///     PagedListView { section.property: "section"; section.delegate: ListSectionHeader {} }
///
/// An item's property `section` says where it belongs.
AppText {
    required property string section

    topPadding: 16
    bottomPadding: 8
    leftPadding: 4
    text: section
    font: Theme.titleSmall
    color: Theme.primary
    Accessible.role: Accessible.Heading
}
