/*
 * Opens a film or song with libav and gives out its pictures as upright RGBA and its sound as
 * stereo floats at SoundRate. Both kinds lie mixed in one file: Decode feeds the codec of one
 * track through ReadPacket, which puts packets of the other track into that one's queue. The two
 * Read methods turn the decoded frame into what the caller wants, with times counted from the
 * beginning of the film. Seek must empty everything that still holds data of the old place:
 * queues, codecs and resampler. An abort flag, and while opening a time limit, can interrupt
 * waiting for the file.
 */
#include "engine/video/VideoReader.h"

#include "engine/image/CameraTurn.h"
#include "engine/video/FilmFromNet.h"
#include "engine/video/Libav.h"

extern "C" {
#include <libavformat/avformat.h>
#include <libavutil/display.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstring>
#include <deque>
#include <optional>

namespace engine {

namespace {

using Format = std::unique_ptr<AVFormatContext, Free<avformat_close_input>>;
using Scaler = std::unique_ptr<SwsContext, decltype([](SwsContext* one) { sws_freeContext(one); })>;
using Resampler = std::unique_ptr<SwrContext, Free<swr_free>>;

// One kind of what the film consists of.
struct Track {
    // Belongs to the file. It is set once the codec is open, so a track without it is left alone
    // everywhere.
    AVStream* stream = nullptr;
    Codec codec;
    Frame frame{av_frame_alloc()};
    std::deque<Packet> packets; // read on the way to those of the other track
    bool isSkipped = false;
    // The codec was told that no more packets come, and takes new ones only after a flush.
    bool isDrained = false;

    double Time(std::int64_t stamp) const {
        // A stamp of 180000 in units of 1/90000 is 2 seconds.
        return stamp == AV_NOPTS_VALUE ? 0 : double(stamp) * av_q2d(stream->time_base);
    }
};

// Phones note with films, too, how they were held.
CameraTurn TurnOf(const AVStream& pictures) {
    const auto* matrix = reinterpret_cast<const std::int32_t*>(
        av_stream_get_side_data(&pictures, AV_PKT_DATA_DISPLAYMATRIX, nullptr));
    // The library counts counterclockwise, hence the minus. A broken matrix gives NaN, which fails
    // both tests below and leaves the pictures as they are.
    const double clockwise = matrix ? -av_display_rotation_get(matrix) : 0;
    // Rounded to quarter turns: 180 and -180 both mean upside down, while 90 and -90 lie on their
    // side and differ in direction.
    if (std::abs(clockwise) > 135)
        return {false, true, true};
    if (std::abs(clockwise) > 45)
        return {true, clockwise < 0, clockwise > 0};
    return {};
}

} // namespace

// The library keeps a pointer to this for its interrupt callback, so it must not move; VideoReader
// holds it by unique_ptr.
struct VideoReader::Parts {
    using Clock = std::chrono::steady_clock;
    const std::atomic<bool>* isStopped = nullptr;
    std::optional<Clock::time_point> latest; // to be open: a server may give byte after byte
    // Declared before file, so it still exists while the file is being closed.
    FilmFromNet fromNet;
    Format file;
    Track pictures, sound;
    Scaler scaler;
    Resampler resampler;
    int heardFormat = 0, heardRate = 0, heardChannels = 0; // what the resampler takes
    VideoInfo info;
    CameraTurn turn;
    double start = 0; // some films don't begin at 0
    int width = 0, height = 0;
    bool stretches = false;

    Result<void> Open(const std::string& address);
    // Asked by the library again and again while it waits; true makes it give up with
    // AVERROR_EXIT.
    bool IsInterrupted() const { return *isStopped || (latest && Clock::now() > *latest); }
    Result<void> OpenTrack(Track& track, AVMediaType type);
    bool ReadPacket(Track& wanted);
    bool Decode(Track& track);
    void Convert(VideoPicture& picture);
};

VideoReader::VideoReader(std::unique_ptr<Parts> parts) : parts_(std::move(parts)) {}
VideoReader::~VideoReader() = default;
const VideoInfo& VideoReader::Info() const { return parts_->info; }

Result<std::unique_ptr<VideoReader>> VideoReader::Open(const std::string& address,
                                                       const std::atomic<bool>& isStopped) {
    auto parts = std::make_unique<Parts>();
    // Only the address is kept: the flag must live as long as the reader.
    parts->isStopped = &isStopped;
    parts->latest = Parts::Clock::now() + std::chrono::milliseconds(long(patience * 1000));
    if (auto opened = parts->Open(address); !opened)
        return Failure(opened.error());
    // The limit is for opening alone. Later reads may take longer and end early only by isStopped.
    parts->latest.reset();
    return std::unique_ptr<VideoReader>(new VideoReader(std::move(parts)));
}

// Troubles of the network are errors of the system; the library has numbers of its own for all else.
static std::string Reason(int error, bool isFromNet) {
    // Errors of the system are small negative numbers, such as -5 for EIO, while the library's own
    // are made of four characters and lie far below.
    constexpr int LastOfSystem = -1000;
    bool isSilent = isFromNet && (error > LastOfSystem || error == AVERROR_EXIT ||
                                  error == AVERROR_HTTP_SERVER_ERROR);
    return (isSilent ? std::string(VideoReader::NoAnswer) : "") + LibavError(error);
}

Result<void> VideoReader::Parts::Open(const std::string& address) {
    // A film from the net may consist of a list of further addresses: none of them may be a file here.
    bool isFromNet = address.starts_with("http://") || address.starts_with("https://");
    Options options;
    options.Set("protocol_whitelist", isFromNet ? "http,https,tcp,tls,crypto" : "file");
    // A hls list names further addresses, so it is taken from the net but not from a local file.
    options.Set("format_whitelist", isFromNet
                                        ? "mov,mp4,matroska,webm,avi,flv,mpegts,hls,ogg,wav,mp3,aac"
                                        : "mov,mp4,matroska,webm,avi,flv,mpegts,ogg,wav,mp3,aac");
    AVFormatContext* context = avformat_alloc_context();
    // Set before anything is opened, so that connecting can be interrupted, too.
    context->interrupt_callback = {
        [](void* parts) { return int(static_cast<const Parts*>(parts)->IsInterrupted()); }, this};
    std::string place = address;
    int error = isFromNet ? fromNet.Open(*context, place, options) : 0;
    // Not opened yet, so it is freed rather than closed. Either way a failure leaves context null,
    // and file owns nothing.
    if (error < 0)
        avformat_free_context(std::exchange(context, nullptr));
    else
        error = avformat_open_input(&context, place.c_str(), nullptr,
                                    options.Get()); // frees it on errors
    file.reset(context);
    if (error < 0)
        return Failure(Reason(error, isFromNet));
    if (error = avformat_find_stream_info(context, nullptr); error < 0)
        return Failure(Reason(error, isFromNet));

    // A missing kind is no error, as a song has no pictures. Pictures that can't be decoded end
    // the opening, though, while such sound is merely left out.
    if (auto opened = OpenTrack(pictures, AVMEDIA_TYPE_VIDEO); !opened)
        return opened;
    if (auto opened = OpenTrack(sound, AVMEDIA_TYPE_AUDIO); !opened)
        Log::Warning("a film without its sound: " + opened.error());
    if (!pictures.stream && !sound.stream)
        return Failure("there are neither pictures nor sound in it");
    // Subtracted from the times given out and added again in Seek, so callers count from 0.
    if (context->start_time != AV_NOPTS_VALUE)
        start = double(context->start_time) / AV_TIME_BASE;
    // An unknown length becomes 0.
    info.length = context->duration > 0 ? double(context->duration) / AV_TIME_BASE : 0;
    info.hasSound = sound.stream;
    if (pictures.stream) {
        info.rate = av_q2d(av_guess_frame_rate(context, pictures.stream, nullptr));
        AVRational shape = av_guess_sample_aspect_ratio(context, pictures.stream, nullptr);
        info.height = pictures.codec->height;
        info.width = pictures.codec->width;
        // Pixels need not be square: 1440 columns with a shape of 4:3 are shown as 1920. The limit
        // keeps an absurd shape from asking for a huge picture.
        if (shape.num > 0 && shape.den > 0)
            info.width =
                std::clamp(int(std::lround(info.width * av_q2d(shape))), 1, 4 * info.width);
        turn = TurnOf(*pictures.stream);
        // After the shape, which applies to the picture as it was filmed: 1920 by 1080 on its side
        // becomes 1080 by 1920.
        if (turn.isOnItsSide)
            std::swap(info.width, info.height);
    }
    return {};
}

Result<void> VideoReader::Parts::OpenTrack(Track& track, AVMediaType type) {
    const AVCodec* decoder = nullptr;
    int number = av_find_best_stream(file.get(), type, -1, -1, &decoder, 0);
    if (number == AVERROR_STREAM_NOT_FOUND)
        return {};
    if (number < 0)
        return Failure(LibavError(number));
    AVStream* stream = file->streams[number];
    track.codec.reset(avcodec_alloc_context3(decoder));
    AVCodecContext& codec = *track.codec;
    codec.max_pixels = 4096ll * 4096; // a small file may claim to be endless
    codec.thread_count = 2;
    // Lets the decoder understand the stamps of the packets it gets.
    codec.pkt_timebase = stream->time_base;
    int error = avcodec_parameters_to_context(&codec, stream->codecpar);
    if (error >= 0)
        error = avcodec_open2(&codec, decoder, nullptr);
    if (error < 0)
        return Failure(LibavError(error));
    // Last, since the other methods take a set stream as a sign of an open codec.
    track.stream = stream;
    return {};
}

// The next packet of the track; those of the other one wait for their turn.
bool VideoReader::Parts::ReadPacket(Track& wanted) {
    constexpr std::size_t most = 4000; // a broken film may hold only the other kind
    while (wanted.packets.empty()) {
        Packet packet(av_packet_alloc());
        // The end of the file, an error and an interruption all count as the end here; Decode then
        // empties the codec.
        if (av_read_frame(file.get(), packet.get()) < 0)
            return false;
        for (Track* track : {&pictures, &sound})
            if (track->stream && !track->isSkipped &&
                packet->stream_index == track->stream->index) {
                track->packets.push_back(std::move(packet));
                // The oldest goes first, so the queue of the track nobody reads stays limited.
                if (track->packets.size() > most)
                    track->packets.pop_front();
                // The packet was moved away and is null now, so the other track must not look at
                // it.
                break;
            }
    }
    return true;
}

// Into the track's frame. Damaged parts are passed over.
bool VideoReader::Parts::Decode(Track& track) {
    while (track.stream && !track.isSkipped) {
        // Frames are fetched before new packets are sent, because one packet may yield several
        // frames or none.
        int error = avcodec_receive_frame(track.codec.get(), track.frame.get());
        if (error == 0)
            return true;
        // EAGAIN asks for more input. Anything else means the end or a failure.
        if (error != AVERROR(EAGAIN) || track.isDrained)
            return false;
        if (ReadPacket(track)) {
            // The result is ignored: a damaged packet costs its own frames, and the loop goes on
            // with the next one. The codec has room, as it has just asked for input.
            avcodec_send_packet(track.codec.get(), track.packets.front().get());
            track.packets.pop_front();
        } else {
            avcodec_send_packet(track.codec.get(), nullptr); // gives out what it still holds
            track.isDrained = true;
        }
    }
    return false;
}

void VideoReader::SetSize(int width, int height, bool stretches) {
    // Zero stands for the film's own size. It holds from the next picture on.
    parts_->width = width;
    parts_->height = height;
    parts_->stretches = stretches;
}

void VideoReader::Skip(bool pictures, bool sound) {
    for (auto [track, isSkipped] :
         {std::pair{&parts_->pictures, pictures}, {&parts_->sound, sound}}) {
        track->isSkipped = isSkipped;
        if (isSkipped)
            track->packets.clear();
        // Makes the library itself leave out these packets, instead of handing them over to be
        // thrown away.
        if (track->stream)
            track->stream->discard = isSkipped ? AVDISCARD_ALL : AVDISCARD_DEFAULT;
    }
}

bool VideoReader::Read(VideoPicture& picture, double from) {
    Track& track = parts_->pictures;
    while (parts_->Decode(track)) {
        const AVFrame& frame = *track.frame;
        picture.time = track.Time(frame.best_effort_timestamp) - parts_->start;
        // Without a known rate, a picture is taken to last as long as at 25 a second.
        double length = parts_->info.rate > 0 ? 1 / parts_->info.rate : 0.04;
        // Passes over pictures that end before the wanted time. With 2.01 at 25 a second, the one
        // from 1.96 ends at 2.00 and goes, and the one from 2.00 is taken. They must be decoded,
        // as later ones may build on them, but the costly conversion is saved.
        if (picture.time + length <= from)
            continue;
        parts_->Convert(picture);
        return true;
    }
    return false;
}

void VideoReader::Parts::Convert(VideoPicture& picture) {
    const AVFrame& frame = *pictures.frame;
    picture.width = width > 0 ? width : info.width;
    picture.height = height > 0 ? height : info.height;
    picture.pixels.assign(std::size_t(picture.width) * picture.height * 4, 0);
    // Opaque black, which remains as bars wherever the film doesn't reach.
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4)
        picture.pixels[i] = 255;
    int shownWidth = picture.width, shownHeight = picture.height;
    if (!stretches) {
        // The smaller scale lets all of the film fit. 1920 by 1080 into 960 by 960 gives 0.5, so
        // 960 by 540 is shown. Very narrow results keep at least one pixel.
        double scale =
            std::min(double(picture.width) / info.width, double(picture.height) / info.height);
        shownWidth = std::clamp(int(std::lround(info.width * scale)), 1, picture.width);
        shownHeight = std::clamp(int(std::lround(info.height * scale)), 1, picture.height);
    }
    // Scaling comes before turning, so for a film on its side the sizes are swapped here.
    const int filmedWidth = turn.isOnItsSide ? shownHeight : shownWidth,
              filmedHeight = turn.isOnItsSide ? shownWidth : shownHeight;
    // Its fast way writes eight columns at a time, and would leave out the last ones of other widths.
    const int how = SWS_BILINEAR | (filmedWidth % 8 != 0 ? SWS_ACCURATE_RND : 0);
    // Gives the same scaler back if nothing changed, else frees it and makes another. So it must
    // be released first, or it would be freed twice.
    scaler.reset(sws_getCachedContext(scaler.release(), frame.width, frame.height,
                                      AVPixelFormat(frame.format), filmedWidth, filmedHeight,
                                      AV_PIX_FMT_RGBA, how, nullptr, nullptr, nullptr));
    if (!scaler)
        return; // the picture stays black
    int row = picture.width * 4;
    // The upper left corner of the shown part. For 960 by 540 in 960 by 960 it lies 210 rows down,
    // which leaves equal bars above and below.
    std::uint8_t* first = &picture.pixels[std::size_t((picture.height - shownHeight) / 2) * row +
                                          std::size_t((picture.width - shownWidth) / 2) * 4];
    auto scale = [&](std::uint8_t* to, int length) {
        std::uint8_t* const into[] = {to, nullptr, nullptr, nullptr};
        // The length of a whole row of the target, so that narrower pictures skip the bars at
        // their sides.
        const int rows[] = {length, 0, 0, 0};
        sws_scale(scaler.get(), frame.data, frame.linesize, 0, frame.height, into, rows);
    };
    if (!turn.IsNeeded())
        return scale(first, row);
    // Turning needs a picture of its own; the upright one is then copied between the bars row by
    // row.
    Image filmed(filmedWidth, filmedHeight);
    scale(filmed.At(0, 0), filmedWidth * 4);
    const Image upright = turn.Upright(std::move(filmed));
    for (int y = 0; y < shownHeight; ++y)
        std::memcpy(first + std::size_t(y) * row, upright.At(0, y), std::size_t(shownWidth) * 4);
}

bool VideoReader::Read(VideoSound& sound) {
    Track& track = parts_->sound;
    if (!parts_->Decode(track))
        return false;
    const AVFrame& frame = *track.frame;
    // It may change on the way.
    if (parts_->heardFormat != frame.format || parts_->heardRate != frame.sample_rate ||
        parts_->heardChannels != frame.ch_layout.nb_channels)
        parts_->resampler.reset();
    if (!parts_->resampler) {
        AVChannelLayout stereo = {},
                        own = frame.ch_layout; // neither has more than its plain fields
        parts_->heardChannels = own.nb_channels;
        parts_->heardFormat = frame.format;
        parts_->heardRate = frame.sample_rate;
        av_channel_layout_default(&stereo, 2);
        SwrContext* made = nullptr;
        swr_alloc_set_opts2(&made, &stereo, AV_SAMPLE_FMT_FLT, SoundRate, &own,
                            AVSampleFormat(frame.format), frame.sample_rate, 0, nullptr);
        parts_->resampler.reset(made);
        if (made && own.nb_channels == 1) { // in both ears as loud as it is, not as a half of two
            constexpr double both[] = {1, 1};
            // Must come before swr_init, which otherwise works out a mix of its own.
            swr_set_matrix(made, both, 1);
        }
        if (!made || swr_init(made) < 0)
            return false;
    }
    sound.time = track.Time(frame.best_effort_timestamp) - parts_->start;
    // An upper limit that includes what the resampler still holds from earlier frames; the samples
    // are cut to the real number afterwards.
    int most = swr_get_out_samples(parts_->resampler.get(), frame.nb_samples);
    sound.samples.resize(std::size_t(std::max(most, 0)) * 2);
    auto* into = reinterpret_cast<std::uint8_t*>(sound.samples.data());
    int got = swr_convert(parts_->resampler.get(), &into, most,
                          const_cast<const std::uint8_t**>(frame.extended_data), frame.nb_samples);
    // A failed conversion gives no samples but still returns true, so the caller goes on to the
    // next frame.
    sound.samples.resize(std::size_t(std::max(got, 0)) * 2);
    return true;
}

void VideoReader::Seek(double seconds) {
    // In microseconds of the file: 2 seconds in a film that starts at 1.4 become 3400000.
    auto stamp = std::int64_t((std::max(seconds, 0.0) + parts_->start) * AV_TIME_BASE);
    // With the stamp as the upper limit it lands at or before the place, so what is read next may
    // begin earlier. Callers pass over the surplus, as Read does for pictures with its from.
    avformat_seek_file(parts_->file.get(), -1, INT64_MIN, stamp, stamp, 0);
    for (Track* track : {&parts_->pictures, &parts_->sound}) {
        // Packets waiting here belong to the old place and would be given out first.
        track->packets.clear();
        track->isDrained = false;
        // Drops frames still held for the old place, and lets a drained codec take packets again.
        if (track->stream) // else its codec isn't open
            avcodec_flush_buffers(track->codec.get());
    }
    // It may hold a rest of the old sound; the next Read makes a new one.
    parts_->resampler.reset();
}

} // namespace engine
