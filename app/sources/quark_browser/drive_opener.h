#pragma once

#include "app/sources/quark_browser/drive_folder.h"

/// Opens what lies in a folder of the drive, each in its own way. Belongs to QuarkDrivePage.
class DriveOpener : public QObject {
    Q_OBJECT

public:
    DriveOpener(const Screen& page, DriveFolder& folder)
        : page_(page)
        , folder_(folder) {}

    /// Anything but a folder.
    Task<> open(QuarkEntry file);
    /// With the sub-titles that lie beside it.
    Task<> playVideo(QuarkEntry video);
    /// One from somewhere else in the drive.
    Task<> playElsewhere(QuarkEntry video);

signals:
    /// Somebody has watched something: places and sums are others now.
    void watched();

private:
    /// Each with "url", "name", "fid" and "type", as the player wants them.
    Task<QVariantList> subtitlesFor(QuarkEntry video);
    Task<> showSubtitleLink(QuarkEntry file);
    Task<> openImage(QuarkEntry image);

    const Screen& page_;
    DriveFolder& folder_;
};
