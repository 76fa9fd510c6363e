/*
 * Packs bytes into gzip data with one deflate call and unpacks them block by block with inflate.
 * Gzip ends its zlib stream by hand before it looks at the status, while Gunzip leaves that to a
 * unique_ptr because it returns from several places.
 */
#include "engine/data/Gzip.h"

#include <zlib.h>

#include <algorithm>
#include <memory>

namespace engine {

namespace {

constexpr int gzipFormat = 15 + 16; // the largest window, with gzip's header

Bytef* Input(std::string_view bytes) {
    return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
}

} // namespace

std::string Gzip(std::string_view bytes) {
    z_stream stream{};
    if (bytes.size() > UINT32_MAX || deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED,
                                                  gzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw Error("gzip cannot start");
    // Asked after the init, so that deflateBound counts gzip's header and trailer too; this room
    // is what lets a single Z_FINISH call reach the end.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = Input(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    int status = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (status != Z_STREAM_END)
        throw Error("gzip did not finish");
    return packed;
}

Result<std::string> Gunzip(std::string_view bytes, std::size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, gzipFormat) != Z_OK)
        throw Error("gunzip cannot start");
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);

    std::string unpacked;
    std::string_view left = bytes;
    while (true) {
        char block[32768];
        // avail_in has 32 bits, so longer input goes in by pieces of at most 1 GiB.
        auto given = static_cast<uInt>(std::min<std::size_t>(left.size(), 1u << 30));
        stream.next_in = Input(left);
        stream.avail_in = given;
        stream.next_out = reinterpret_cast<Bytef*>(block);
        stream.avail_out = sizeof block;
        int status = inflate(&stream, Z_NO_FLUSH);
        left.remove_prefix(given - stream.avail_in);
        unpacked.append(block, sizeof block - stream.avail_out);
        // Checked after each block, so the result never grows more than 32768 bytes beyond the
        // limit; exactly the limit still passes.
        if (unpacked.size() > limit)
            return Failure("the gzip data unpacks to more than " + std::to_string(limit) +
                           " bytes");
        if (status == Z_STREAM_END) {
            // Members are joined in one result under one limit; other bytes after a member are
            // ignored.
            if (!left.starts_with("\x1f\x8b")) // otherwise another gzip member follows
                return unpacked;
            inflateReset(&stream);
        } else if (status != Z_OK) {
            // With no input left inflate gives Z_BUF_ERROR and no msg, which is how cut or empty
            // data ends up here.
            return Failure(std::string("damaged gzip data: ") +
                           (stream.msg ? stream.msg : "it ends too early"));
        }
    }
}

} // namespace engine
