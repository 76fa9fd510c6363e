/*
 * Checks Image with pictures made in memory, which are encoded as PNG, JPEG or WebP, decoded again
 * and compared by size, pixels or error text. Some tests change the encoded bytes in between,
 * adding notes on orientation, false dimensions, damage or further scans. The last two use the
 * asynchronous calls and wait for the callbacks by draining the main thread's queue.
 */
#include "engine/image/Image.h"
#include "engine/base/MainThread.h"
#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <turbojpeg.h>
#include <webp/encode.h>

using namespace engine;
using namespace std::string_literals;

namespace {

// Red to the right, green downwards, half transparent below the middle.
Image Pattern(int width, int height) {
    Image image(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Dividing by the size keeps both ramps below 255: at a width of 60, x = 50 gives 50 *
            // 255 / 60 = 212, and the last column 250.
            std::uint8_t pixel[] = {std::uint8_t(x * 255 / width), std::uint8_t(y * 255 / height),
                                    90, std::uint8_t(y < height / 2 ? 255 : 128)};
            std::copy_n(pixel, 4, image.At(x, y));
        }
    return image;
}

std::string WebP(const Image& image) {
    std::uint8_t* data = nullptr;
    // The lossless encoder may alter the colour of pixels whose alpha is 0. Pattern() makes none,
    // so its pixels can be compared exactly.
    std::size_t size = WebPEncodeLosslessRGBA(image.Pixels().data(), image.Width(), image.Height(),
                                              image.Width() * 4, &data);
    std::string bytes(reinterpret_cast<char*>(data), size);
    WebPFree(data);
    return bytes;
}

} // namespace

TEST(ImageTest, ReadsWhatItWrites) {
    Image image = Pattern(60, 40);
    for (const std::string& bytes : {image.ToPng().value(), WebP(image)}) {
        auto read = Image::Decode(bytes);
        ASSERT_TRUE(read) << read.error();
        EXPECT_EQ(read->Width(), 60);
        EXPECT_EQ(read->Pixels(), image.Pixels());
    }
    // JPEG is lossy and has no alpha: colours may drift by 8, and the pixel at (50, 30), which had
    // alpha 128, comes back opaque.
    auto photo = Image::Decode(image.ToJpeg(95).value());
    ASSERT_TRUE(photo) << photo.error();
    EXPECT_EQ(photo->Height(), 40);
    EXPECT_NEAR(photo->At(50, 10)[0], image.At(50, 10)[0], 8);
    EXPECT_NEAR(photo->At(50, 10)[1], image.At(50, 10)[1], 8);
    EXPECT_EQ(photo->At(50, 30)[3], 255);
}

// Phones store what the sensor saw, and note how they were held.
TEST(ImageTest, PhotosStandUprightHoweverThePhoneWasHeld) {
    Image photo(48, 32); // a light in its upper left corner
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x)
            std::fill_n(photo.At(x, y), 4, std::uint8_t(255));
    const std::string jpeg = photo.ToJpeg(95).value();
    enum Corner { UpperLeft, UpperRight, LowerRight, LowerLeft };
    // The expected corner for each note from 0 to 8, with corners numbered clockwise as in places
    // below. With 6 the picture turns a quarter clockwise, so the light moves from the upper left
    // to the upper right.
    const Corner light[] = {UpperLeft, UpperLeft,  UpperRight, LowerRight, LowerLeft,
                            UpperLeft, UpperRight, LowerRight, LowerLeft};
    for (const bool isLowFirst : {false, true})
        for (int turn = 0; turn <= 8; ++turn) { // there is no 0
            const std::string value(1, char(turn));
            // The value has two bytes in a field of four: it stands first when the low byte leads,
            // and after a zero otherwise. Without the s suffix the literals would end at their
            // first zero byte.
            const std::string notes =
                isLowFirst
                    ? "II\x2A\0\x08\0\0\0\x01\0\x12\x01\x03\0\x01\0\0\0"s + value + "\0\0\0"s
                    : "MM\0\x2A\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0"s + value + "\0\0"s;
            const std::string part = "Exif\0\0"s + notes + "\0\0\0\0"s;
            std::string held = jpeg;
            // The part goes in behind the two bytes that start a JPEG. Its length includes the two
            // length bytes: 6 + 22 + 4 + 2 = 34, so the high byte can stay 0.
            held.insert(2, "\xFF\xE1\0"s + char(part.size() + 2) + part);
            auto read = Image::Decode(held);
            ASSERT_TRUE(read) << read.error();
            EXPECT_EQ(read->Width(), turn >= 5 ? 32 : 48) << turn;
            // Eight pixels from the edges is the middle of the 16 pixel light, away from its
            // blurred rim.
            const int right = read->Width() - 8, below = read->Height() - 8;
            const int places[][2] = {{8, 8}, {right, 8}, {right, below}, {8, below}};
            for (int corner = 0; corner < 4; ++corner)
                EXPECT_EQ(read->At(places[corner][0], places[corner][1])[0] > 128,
                          corner == light[turn])
                    << turn << " " << corner;
        }
}

TEST(ImageTest, RefusesBombsAndDamage) {
    // Small files that claim 60,000 x 60,000 pixels, which would take 14 GB.
    std::string png = Pattern(8, 8).ToPng().value();
    std::string claims = *FromBase64("AADqYAAA6mAIBgAAAIDSdUI=");
    // In a PNG the width follows 8 bytes of signature and 8 of chunk length and type. Overwriting
    // as many bytes as are put in keeps the later chunks in place.
    png.replace(16, claims.size(), claims);
    std::string jpeg = Pattern(8, 8).ToJpeg().value();
    // Marker, length and precision take 5 bytes, then come height and width with two each: 0xEA60
    // is 60000.
    jpeg.replace(jpeg.find("\xFF\xC0") + 5, 4, "\xEA\x60\xEA\x60");
    EXPECT_EQ(Image::Decode(png).error(), "a picture of 60000 x 60000 pixels is refused");
    EXPECT_EQ(Image::Decode(jpeg).error(), "a picture of 60000 x 60000 pixels is refused");

    Image image = Pattern(60, 40);
    for (std::string bytes : {image.ToPng().value(), image.ToJpeg().value(), WebP(image)}) {
        EXPECT_FALSE(Image::Decode(bytes.substr(0, 12)));
        // The first 12 bytes stay whole, so that the format can still be recognised and the damage
        // reaches its decoder.
        for (std::size_t i = 12; i < bytes.size(); i += 7) { // whatever comes out, nothing breaks
            std::string damaged = bytes;
            damaged[i] ^= 0x55;
            (void)Image::Decode(damaged);
        }
    }
    EXPECT_FALSE(Image::Decode("<html>"));
    EXPECT_FALSE(Image::Decode(""));
    EXPECT_FALSE(Image().ToPng());
}

// Small files of many pixels. What a phone's camera makes still loads.
TEST(ImageTest, LargePicturesTakeLittle) {
    // Pixels alone don't decide: 9 million are refused as PNG and lossless WebP, while 12 million
    // pass as JPEG and lossy WebP, at half the width and height.
    Image wide(8192, 1100), photo(4000, 3000); // 9 and 12 million pixels
    *wide.At(8191, 1099) = 255;
    auto png = wide.ToPng().value();
    EXPECT_EQ(Image::Decode(png).error(), "a picture of 8192 x 1100 pixels is refused");
    EXPECT_EQ(Image::Decode(WebP(wide)).error(), "a picture of 8192 x 1100 pixels is refused");

    std::uint8_t* data = nullptr;
    std::size_t size = WebPEncodeRGBA(photo.Pixels().data(), 4000, 3000, 16000, 50, &data);
    std::string webp(reinterpret_cast<char*>(data), size);
    WebPFree(data);
    for (const std::string& bytes : {photo.ToJpeg().value(), webp}) {
        auto read = Image::Decode(bytes);
        ASSERT_TRUE(read) << read.error();
        EXPECT_EQ(read->Width(), 2000);
        EXPECT_EQ(read->Height(), 1500);
    }
}

// Each scan of a picture goes over the whole of it again, however few bytes it has.
TEST(ImageTest, RefusesEndlessScans) {
    std::uint8_t* data = nullptr;
    unsigned long size = 0;
    Image image = Pattern(64, 64);
    std::unique_ptr<void, int (*)(void*)> turbo(tjInitCompress(), tjDestroy);
    // Progressive mode splits the picture into several scans, which leaves a last one to repeat.
    ASSERT_EQ(tjCompress2(turbo.get(), image.Pixels().data(), 64, 0, 64, TJPF_RGBA, &data, &size,
                          TJSAMP_420, 90, TJFLAG_PROGRESSIVE),
              0);
    std::string jpeg(reinterpret_cast<char*>(data), size);
    tjFree(data);
    EXPECT_TRUE(Image::Decode(jpeg));
    std::string last = jpeg.substr(jpeg.rfind("\xFF\xDA"));
    last.resize(last.size() - 2); // the end of the picture
    // The copies go in before the two bytes that end the picture, where a decoder would stop
    // reading.
    for (int i = 0; i < 100; ++i)
        jpeg.insert(jpeg.size() - 2, last);
    auto read = Image::Decode(jpeg);
    ASSERT_FALSE(read);
    EXPECT_TRUE(read.error().ends_with("scans is refused")) << read.error();
}

TEST(ImageTest, ScalesSmoothly) {
    Image image(4, 2); // left half white, right half transparent with hidden red
    for (int y = 0; y < 2; ++y)
        for (int x = 0; x < 4; ++x) {
            std::uint8_t white[] = {255, 255, 255, 255}, hidden[] = {255, 0, 0, 0};
            std::copy_n(x < 2 ? white : hidden, 4, image.At(x, y));
        }
    // Colours are weighted by alpha. A plain mean would make green 128, but the transparent half
    // adds nothing, so it stays 255.
    Image one = image.Scaled(1, 1);
    EXPECT_EQ(one.At(0, 0)[1], 255);
    EXPECT_NEAR(one.At(0, 0)[3], 128, 1);
    Image large = image.Scaled(400, 100);
    EXPECT_EQ(large.At(0, 99)[3], 255);
    EXPECT_NEAR(large.At(200, 50)[3], 128, 2);
    EXPECT_EQ(large.At(399, 0)[3], 0);
    EXPECT_EQ(image.Scaled(4, 2).At(1, 1)[3], 255);
}

TEST(ImageTest, DecodesBesideTheFrames) {
    int width = 0;
    // The callback writes to a local variable, so the test mustn't return before it has run.
    Image::DecodeLater(Pattern(60, 40).ToPng().value(),
                       [&](const Result<Image>& image) { width = image.value().Width(); });
    EXPECT_TRUE(MainThread::DrainUntil([&] { return width == 60; }));
}

TEST(ImageTest, ReadsPhotosNoLargerThanTheyAreNeeded) {
    TemporaryFolder folder;
    (void)Files::Write(folder / "wide", *Pattern(60, 3).ToPng());
    (void)Files::Write(folder / "text", "no picture");
    struct Case {
        std::string file, size;
        int longest;
    };
    // The longer side shrinks to the limit and the other follows: 3 * 20 / 60 = 1. At 10 that
    // would be half a pixel, which has to stay 1.
    for (const Case& c :
         {Case{"wide", "60 x 3", 60}, Case{"wide", "20 x 1", 20}, Case{"wide", "10 x 1", 10},
          Case{"text", "none", 20}, Case{"nothing", "none", 20}}) {
        // Empty means that no answer has come yet, so a failure needs a word of its own.
        std::string size;
        Image::ReadLater(folder / c.file, c.longest, [&](const Result<Image>& image) {
            size = image ? Format("{0} x {1}", image->Width(), image->Height()) : "none";
        });
        EXPECT_TRUE(MainThread::DrainUntil([&] { return !size.empty(); }));
        EXPECT_EQ(size, c.size) << c.file << " " << c.longest;
    }
}
