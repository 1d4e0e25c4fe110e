#include "platform/heif/heif_picture.h"

#include <libheif/heif.h>

#include <algorithm>
#include <memory>

namespace {

struct Release {
    void operator()(heif_context* context) const { heif_context_free(context); }
    void operator()(heif_image_handle* handle) const { heif_image_handle_release(handle); }
    void operator()(heif_image* image) const { heif_image_release(image); }
};
template <class T> using Owned = std::unique_ptr<T, Release>;

} // namespace

bool isHeifPicture(const QByteArray& bytes) {
    constexpr const char* brands[] = {"heic", "heix", "heim", "heis", "mif1", "msf1", "avif"};
    return bytes.mid(4, 4) == "ftyp" &&
           std::any_of(std::begin(brands), std::end(brands),
                       [brand = bytes.mid(8, 4)](const char* known) { return brand == known; });
}

QImage readHeifPicture(const QByteArray& bytes, int longestSide) {
    const Owned<heif_context> context(heif_context_alloc());
    // Holds for all that is coded in the file or put together from it, whatever its head says. Pictures made
    // of tiles must stay below it.
    heif_context_set_maximum_image_size_limit(context.get(), longestSide + 1);
    if (heif_context_read_from_memory_without_copy(context.get(), bytes.constData(), size_t(bytes.size()),
                                                   nullptr)
            .code != heif_error_Ok)
        return {};
    heif_image_handle* found = nullptr;
    heif_context_get_primary_image_handle(context.get(), &found);
    const Owned<heif_image_handle> handle(found);
    if (!handle)
        return {};
    heif_image* decoded = nullptr;
    heif_decode_image(handle.get(), &decoded, heif_colorspace_RGB, heif_chroma_interleaved_RGBA, nullptr);
    Owned<heif_image> picture(decoded);
    if (!picture)
        return {};
    int stride = 0;
    const uint8_t* pixels = heif_image_get_plane_readonly(picture.get(), heif_channel_interleaved, &stride);
    if (!pixels)
        return {};
    const int width = heif_image_get_width(picture.get(), heif_channel_interleaved);
    const int height = heif_image_get_height(picture.get(), heif_channel_interleaved);
    const bool isOpaque = !heif_image_handle_has_alpha_channel(handle.get());
    const auto release = [](void* image) { heif_image_release(static_cast<heif_image*>(image)); };
    // Not copied: it may take a quarter of a gigabyte.
    return {pixels,
            width,
            height,
            stride,
            isOpaque ? QImage::Format_RGBX8888 : QImage::Format_RGBA8888,
            release,
            picture.release()};
}
