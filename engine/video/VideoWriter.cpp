/*
 * Encodes pictures as H.264 and sound as AAC into one MP4 file, or takes the pictures over, still
 * encoded, from another film. VideoWriter itself only queues jobs on `worker_`; the jobs share
 * File, which has no lock and so needs them to run one at a time and in order. The first picture
 * or sound opens the file, each Track counts its own stamps, and Finish empties the encoders
 * before it writes the trailer. The first error stops further writing and is what Finish reports.
 */
#include "engine/video/VideoWriter.h"

#include "engine/video/Libav.h"
#include "engine/video/RecordingFile.h"

extern "C" {
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

// Errors are kept: after the first one nothing more is written, and Finish tells it.
struct VideoWriter::File {
    explicit File(const VideoFormat& format) : format(format), path(NewRecordingFile(".mp4")) {}
    ~File();

    void Open();
    void OpenOther();
    void CopyPictures(double until); // seconds
    void AddPicture(const Image& picture, double seconds);
    void AddSound(const std::vector<float>& samples);
    Result<std::string> Finish();

    // For pictures taken over `codec` stays empty, which is how the other methods tell them from
    // encoded ones. `next` is the lowest stamp still free for encoded pictures, the count of
    // samples per channel for sound, and the count of packets for pictures taken over.
    struct Track {
        AVStream* stream = nullptr;
        Codec codec;
        engine::Frame frame;
        std::int64_t next = 0; // stamp
    };
    void OpenTrack(Track& track, const AVCodec* encoder, const char* what);
    void Write(Track& track, const AVFrame* frame); // none: what is left
    void WriteSound(bool isAll);
    bool Check(int error);

    const VideoFormat format;
    const std::string path;
    std::string error;
    bool isFinished = false;
    AVFormatContext* file = nullptr;
    AVFormatContext* other = nullptr; // whose pictures are taken over
    Packet copied;                    // the next one of them
    SwsContext* scaler = nullptr;
    Track pictures, sound;
    std::vector<float> samples; // not yet enough for a piece
    bool isOpen = false;
};

// Keeps the first error only, but answers for this result alone: it can return true though an
// earlier call has failed.
bool VideoWriter::File::Check(int result) {
    if (result < 0 && error.empty())
        error = LibavError(result);
    return result >= 0;
}

// The order matters: the encoder knows its `frame_size` and its header data only once it is open,
// so the frame's buffer and the stream's parameters come after that.
void VideoWriter::File::OpenTrack(Track& track, const AVCodec* encoder, const char* what) {
    if (!encoder) {
        error = std::string("there is no way to write ") + what;
        return;
    }
    track.codec.reset(avcodec_alloc_context3(encoder));
    AVCodecContext& codec = *track.codec;
    track.frame.reset(av_frame_alloc());
    AVFrame& frame = *track.frame;
    Options options;
    if (encoder->type == AVMEDIA_TYPE_VIDEO) {
        // YUV420P keeps colour at half the width and height, so both are made even: 721 becomes
        // 720, and 1 would become 0 but is raised to 2.
        frame.width = codec.width = std::max(format.width & ~1, 2);
        frame.height = codec.height = std::max(format.height & ~1, 2);
        codec.pix_fmt = AV_PIX_FMT_YUV420P;
        frame.format = codec.pix_fmt;
        // Fine stamps let pictures come at uneven times; `rate` doesn't set their spacing.
        codec.time_base = {1, 90'000};
        codec.framerate = av_d2q(format.rate, 1000);
        codec.bit_rate = format.bitRate;
        // In pictures, not seconds: 3 seconds at 30 a second give 90.
        codec.gop_size = std::max(int(format.keyEvery * format.rate), 1);
        codec.max_b_frames = 0;
        options.Set("preset", "veryfast");
    } else {
        codec.sample_fmt = AV_SAMPLE_FMT_FLTP;
        codec.sample_rate = format.soundRate;
        av_channel_layout_default(&codec.ch_layout, format.soundChannels);
        codec.time_base = {1, format.soundRate};
        codec.bit_rate = 128'000;
    }
    // MP4 keeps the encoder's headers once for the whole file instead of in the stream of packets.
    codec.flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    if (!Check(avcodec_open2(&codec, encoder, options.Get())))
        return;
    if (encoder->type == AVMEDIA_TYPE_AUDIO) {
        frame.format = codec.sample_fmt;
        frame.nb_samples = codec.frame_size;
        frame.sample_rate = codec.sample_rate;
        Check(av_channel_layout_copy(&frame.ch_layout, &codec.ch_layout));
    }
    Check(av_frame_get_buffer(&frame, 0));
    track.stream = avformat_new_stream(file, nullptr);
    // Only a wish: writing the file's header may change it, so Write converts every packet's
    // stamps.
    track.stream->time_base = codec.time_base;
    Check(avcodec_parameters_from_context(track.stream->codecpar, &codec));
}

void VideoWriter::File::Open() {
    // Set before anything can fail, so that a failed opening isn't tried again with the next
    // picture.
    isOpen = true;
    if (!Check(avformat_alloc_output_context2(&file, nullptr, "mp4", path.c_str())))
        return;
    if (format.picturesOf.empty())
        OpenTrack(pictures, avcodec_find_encoder(AV_CODEC_ID_H264), "pictures");
    else
        OpenOther();
    if (format.soundRate > 0 && format.soundChannels > 0 && error.empty())
        OpenTrack(sound, avcodec_find_encoder(AV_CODEC_ID_AAC), "sound");
    // The header comes last because it describes the streams, which all have to exist by then.
    if (error.empty() && Check(avio_open(&file->pb, path.c_str(), AVIO_FLAG_WRITE)))
        Check(avformat_write_header(file, nullptr));
}

void VideoWriter::File::OpenOther() {
    if (!Check(avformat_open_input(&other, format.picturesOf.c_str(), nullptr, nullptr)) ||
        !Check(avformat_find_stream_info(other, nullptr)))
        return;
    int number = av_find_best_stream(other, AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0);
    if (!Check(number))
        return;
    for (unsigned i = 0; i < other->nb_streams; ++i)
        if (int(i) != number)
            other->streams[i]->discard = AVDISCARD_ALL;
    const AVStream& from = *other->streams[number];
    pictures.stream = avformat_new_stream(file, nullptr);
    pictures.stream->time_base = from.time_base;
    Check(avcodec_parameters_copy(pictures.stream->codecpar, from.codecpar));
    pictures.stream->codecpar->codec_tag = 0; // the file chooses its own
}

// Copies packets up to a moment of the film. The first one beyond it waits in `copied` for the
// next call.
void VideoWriter::File::CopyPictures(double until) {
    while (other && error.empty()) {
        if (!copied) {
            copied.reset(av_packet_alloc());
            // Closing sets `other` to null, which ends this loop and makes later calls do nothing.
            if (av_read_frame(other, copied.get()) < 0)
                return avformat_close_input(&other);
        }
        const AVStream& from = *other->streams[copied->stream_index];
        if (from.discard == AVDISCARD_ALL) {
            copied.reset();
            continue;
        }
        // With a time base of 1/90000 a stamp of 180000 is 2 seconds, so it waits while `until` is
        // 1.5.
        if (double(copied->dts) * av_q2d(from.time_base) > until)
            return;
        av_packet_rescale_ts(copied.get(), from.time_base, pictures.stream->time_base);
        copied->stream_index = pictures.stream->index;
        // The position in the old file means nothing in the new one.
        copied->pos = -1;
        Check(av_interleaved_write_frame(file, copied.get()));
        copied.reset();
        // Lets Finish see that there are pictures, though none went through AddPicture.
        ++pictures.next;
    }
}

// One frame may give no packet or several, so all that are ready are fetched. A null frame tells
// the encoder that no more come, and it gives out what it held back.
void VideoWriter::File::Write(Track& track, const AVFrame* frame) {
    if (!error.empty() || !Check(avcodec_send_frame(track.codec.get(), frame)))
        return;
    Packet packet(av_packet_alloc());
    while (avcodec_receive_packet(track.codec.get(), packet.get()) == 0) {
        av_packet_rescale_ts(packet.get(), track.codec->time_base, track.stream->time_base);
        packet->stream_index = track.stream->index;
        if (!Check(av_interleaved_write_frame(file, packet.get())))
            return;
    }
}

void VideoWriter::File::AddPicture(const Image& picture, double seconds) {
    if (!isOpen)
        Open();
    // No `codec` means that the pictures come from another film; a picture added then is ignored.
    if (!error.empty() || !pictures.codec)
        return;
    AVFrame& frame = *pictures.frame;
    // The encoder may still hold the buffer of the last picture, which must not be painted over.
    if (!Check(av_frame_make_writable(&frame)))
        return;
    // The scaler is made anew only when the picture's size changes. It fills the whole frame,
    // whatever the picture's proportions.
    scaler = sws_getCachedContext(scaler, picture.Width(), picture.Height(), AV_PIX_FMT_RGBA,
                                  frame.width, frame.height, AV_PIX_FMT_YUV420P, SWS_BILINEAR,
                                  nullptr, nullptr, nullptr);
    const std::uint8_t* const from[] = {picture.Pixels().data(), nullptr, nullptr, nullptr};
    const int rows[] = {picture.Width() * 4, 0, 0, 0};
    sws_scale(scaler, from, rows, 0, picture.Height(), frame.data, frame.linesize);
    // Stamps have to rise. Two pictures both at 1.0 seconds get 90000 and 90001.
    frame.pts = std::max(std::int64_t(std::llround(seconds * 90'000)), pictures.next);
    pictures.next = frame.pts + 1;
    Write(pictures, &frame);
}

void VideoWriter::File::AddSound(const std::vector<float>& added) {
    if (!isOpen)
        Open();
    if (!sound.codec || !error.empty())
        return;
    samples.insert(samples.end(), added.begin(), added.end());
    WriteSound(false);
}

// Cuts `samples` into pieces of the encoder's size. With 1024 a piece and two channels, 5000
// floats give two pieces and leave 904; with `isAll` those go out as a last piece of 452 a
// channel.
void VideoWriter::File::WriteSound(bool isAll) {
    auto channels = std::size_t(format.soundChannels), piece = std::size_t(sound.codec->frame_size);
    std::size_t done = 0;
    for (; error.empty() && samples.size() - done >= (isAll ? 1 : piece * channels);) {
        std::size_t count = std::min(piece, (samples.size() - done) / channels);
        // `count` is 0 when fewer floats are left than there are channels; without the break the
        // loop wouldn't end.
        if (count == 0 || !Check(av_frame_make_writable(sound.frame.get())))
            break;
        sound.frame->nb_samples = int(count);
        for (std::size_t channel = 0; channel < channels; ++channel) {
            // The samples lie in turns, left and right, but the encoder wants each channel in a
            // row of its own.
            auto* into = reinterpret_cast<float*>(sound.frame->data[channel]);
            for (std::size_t i = 0; i < count; ++i)
                into[i] = samples[done + i * channels + channel];
        }
        sound.frame->pts = sound.next;
        sound.next += std::int64_t(count);
        done += count * channels;
        Write(sound, sound.frame.get());
        // Pictures taken over follow the sound, so that both lie close together in the file: after
        // 96000 samples at 48000 a second, they are copied up to 2 seconds.
        CopyPictures(double(sound.next) / format.soundRate);
    }
    samples.erase(samples.begin(), samples.begin() + long(done));
}

Result<std::string> VideoWriter::File::Finish() {
    // Comes before the check below, since a film without sound has copied nothing until now.
    if (isOpen)
        CopyPictures(std::numeric_limits<double>::infinity());
    // Sound without a single picture counts as nothing recorded.
    if (!isOpen || pictures.next == 0)
        return Failure(error.empty() ? "nothing was recorded" : error);
    if (sound.codec && error.empty())
        WriteSound(true);
    for (Track* track : {&pictures, &sound})
        if (track->codec)
            Write(*track, nullptr);
    if (error.empty())
        Check(av_write_trailer(file));
    // Closed after an error too. Closing writes out what is still buffered, so its result counts
    // as well.
    if (file->pb)
        Check(avio_closep(&file->pb));
    if (!error.empty())
        return Failure(error);
    isFinished = true;
    return path;
}

VideoWriter::File::~File() {
    // Freeing the context doesn't close the file behind it, so that is done first.
    if (file && file->pb)
        avio_closep(&file->pb);
    avformat_free_context(file);
    avformat_close_input(&other);
    sws_freeContext(scaler);
    if (!isFinished)
        Files::RemoveFile(path);
}

VideoWriter::VideoWriter(const VideoFormat& format)
    : format_(format), file_(std::make_shared<File>(format)) {}
VideoWriter::~VideoWriter() = default;

void VideoWriter::AddPicture(Image picture, double seconds, Behind behind) {
    constexpr int most = 30, mostWhenSlow = 6;
    if (isFinished_ || picture.IsEmpty())
        return;
    if (behind == Behind::LeavesOut && *waiting_ >= most)
        return;
    // Blocks the caller until fewer than six pictures wait. The wait ends when the count is no
    // longer `now`, so it is read again each time round.
    if (behind == Behind::Waits)
        for (int now = *waiting_; now >= mostWhenSlow; now = *waiting_)
            waiting_->wait(now);
    // Counted before the job is queued, as the job may run and count down at once. The job holds
    // `file_` and `waiting_` itself and doesn't need the writer.
    ++*waiting_;
    worker_.Run([file = file_, waiting = waiting_, picture = std::move(picture), seconds] {
        file->AddPicture(picture, seconds);
        int left = --*waiting;
        waiting->notify_all();
        return left;
    });
}

void VideoWriter::AddSound(std::vector<float> samples) {
    if (!isFinished_)
        worker_.Run(
            [file = file_, samples = std::move(samples)] { return file->AddSound(samples), true; });
}

void VideoWriter::Finish(const Callback<Result<std::string>>& done) {
    isFinished_ = true;
    worker_.Run([file = file_] { return file->Finish(); }, done);
}

} // namespace engine
