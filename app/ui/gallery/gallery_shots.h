#pragma once

#include "app/ui/gallery/gallery_client.h"
#include "platform/async/task.h"

/// Draws each section into PNG files: light, dark and black, wide and narrow, in both languages. A section
/// that is higher than the window becomes a higher picture. `only` limits it to pictures whose name
/// contains that text.
Task<> drawGallery(GalleryClient* client, QString folder, QString only);
