import QtQuick
import Kivora.Ui

/// A grey box in the place of something that still loads: SkeletonBlock { width: 60; height: 14 }
/// Inside a SkeletonShimmer its light runs over it.
Rectangle {
    id: root

    property real cornerRadius: 8
    readonly property SkeletonShimmer shimmer: {
        let item = parent;
        while (item && !(item instanceof SkeletonShimmer))
            item = item.parent;
        return item as SkeletonShimmer;
    }
    readonly property color tone: Tones.chip
    /// The middle of the band and half its width, in parts of this box's own width.
    readonly property real bandMiddle: band(shimmer ? shimmer.position : -1)
    readonly property real bandReach: shimmer && width > 0
        ? 0.3 * (shimmer.width + shimmer.height * shimmer.height / Math.max(1, shimmer.width)) / width : 1

    readonly property real bandStart: Math.max(0, Math.min(1, bandMiddle - bandReach))
    readonly property real bandPeak: Math.max(0, Math.min(1, bandMiddle))
    readonly property real bandEnd: Math.max(0, Math.min(1, bandMiddle + bandReach))

    function band(position: real): real {
        if (!shimmer || width <= 0 || shimmer.width <= 0)
            return -2;
        const middle = mapToItem(shimmer, 0, height / 2);
        const diagonal = shimmer.width * shimmer.width + shimmer.height * shimmer.height;
        return ((position * diagonal - middle.y * shimmer.height) / shimmer.width - middle.x) / width;
    }
    function toneAt(place: real): color {
        const light = Math.max(0, 1 - Math.abs(place - bandMiddle) / bandReach);
        const from = tone;
        const to = shimmer ? shimmer.highlight : tone;
        return Qt.rgba(from.r + (to.r - from.r) * light, from.g + (to.g - from.g) * light,
                       from.b + (to.b - from.b) * light, 1);
    }

    implicitHeight: 12
    // One that is rounder than high would lose its round ends to the gradient.
    radius: Math.min(cornerRadius, height / 2)
    color: tone
    gradient: bandStart < 1 && bandEnd > 0 ? lit : null
    Accessible.ignored: true

    Gradient {
        id: lit
        orientation: Gradient.Horizontal
        GradientStop { position: 0; color: root.toneAt(0) }
        GradientStop { position: root.bandStart; color: root.toneAt(root.bandStart) }
        GradientStop { position: root.bandPeak; color: root.toneAt(root.bandPeak) }
        GradientStop { position: root.bandEnd; color: root.toneAt(root.bandEnd) }
        GradientStop { position: 1; color: root.toneAt(1) }
    }
}
