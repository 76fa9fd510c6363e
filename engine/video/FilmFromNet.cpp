/*
 * Puts its own callbacks into libavformat, so that a film and the parts its list names are read
 * through WebFile. OpenSource makes a Source and wraps it in an AVIOContext, whose reads and seeks
 * come back to Read and Seek; CloseSource frees both. Open does this for the film itself and must
 * run before libav opens it.
 */
#include "engine/video/FilmFromNet.h"

#include "engine/data/Cipher.h"
#include "engine/video/Libav.h"
#include "engine/web/WebFile.h"

extern "C" {
#include <libavformat/avformat.h>
#include <libavutil/mem.h>
}
#include <openssl/evp.h>

#include <string_view>

namespace engine {

namespace {

constexpr int BlockSize = 32 << 10;

// Parts of a film may come encrypted, each as a whole.
class Decipher {
public:
    // Both must be 16 bytes long, as AES-128-CBC reads that many from the bare pointers;
    // OpenSource checks it.
    Decipher(const std::string& key, const std::string& start) {
        EVP_DecryptInit_ex(context_.get(), EVP_aes_128_cbc(), nullptr, Bytes(key), Bytes(start));
    }
    // `into` has room for one cipher block more.
    int Update(std::uint8_t* into, const std::uint8_t* bytes, int size) {
        // A size of 0 means the end: the last block, held back until now because it carries the
        // padding, is checked and given out.
        int count = 0;
        bool isSound = size > 0 ? EVP_DecryptUpdate(context_.get(), into, &count, bytes, size)
                                : EVP_DecryptFinal_ex(context_.get(), into, &count);
        return isSound ? count : -1;
    }

private:
    static const std::uint8_t* Bytes(const std::string& text) {
        return reinterpret_cast<const std::uint8_t*>(text.data());
    }
    std::unique_ptr<EVP_CIPHER_CTX, decltype([](auto* one) { EVP_CIPHER_CTX_free(one); })> context_{
        EVP_CIPHER_CTX_new()};
};

struct Source {
    WebFile file;
    std::optional<Decipher> decipher = std::nullopt;
    bool isOver = false;
};

int Read(void* source, std::uint8_t* into, int size) {
    auto& [file, decipher, isOver] = *static_cast<Source*>(source);
    auto take = [&](std::uint8_t* bytes, int most) {
        return file.Read(reinterpret_cast<char*>(bytes), most);
    };
    int count = 0;
    if (!decipher) {
        count = take(into, size);
    } else {
        std::uint8_t bytes[4096];
        // A read may yield nothing yet: 16 bytes at the start are held back as a possible last
        // block. Returning then would look like the end of the film, so it reads on. isOver keeps
        // the final step from running twice.
        while (count == 0 && !isOver) {
            // Deciphering can give up to a block more than went in, so that much of `into` is left
            // free.
            int read = take(bytes, std::min<int>(sizeof bytes, size - EVP_MAX_BLOCK_LENGTH));
            isOver = read <= 0;
            count = read < 0 ? read : decipher->Update(into, bytes, read);
        }
    }
    // libav wants AVERROR_EOF at the end, not 0.
    return count > 0 ? count : count == 0 ? AVERROR_EOF : AVERROR(EIO);
}

std::int64_t Seek(void* source, std::int64_t place, int from) {
    WebFile& file = static_cast<Source*>(source)->file;
    // The flag may come along with any of the modes and would spoil the comparisons below.
    from &= ~AVSEEK_FORCE;
    // Asks for the size only; the place must stay.
    if (from == AVSEEK_SIZE)
        return file.Size();
    file.Seek(from == SEEK_CUR   ? file.Place() + place
              : from == SEEK_END ? file.Size() + place
                                 : place);
    return file.Place();
}

// The order matters: 404 has to be met before the general 4xx. So 503 is a server error, 403
// another 4xx, and a status below 400 becomes EIO.
int ErrorOf(int status) {
    return status >= 500   ? AVERROR_HTTP_SERVER_ERROR
           : status == 404 ? AVERROR_HTTP_NOT_FOUND
           : status >= 400 ? AVERROR_HTTP_OTHER_4XX
                           : AVERROR(EIO);
}

// The HLS reader passes key and iv as hex: 32 digits become 16 bytes.
std::string Hex(AVDictionary* options, const char* name) {
    auto* found = av_dict_get(options, name, nullptr, 0);
    return FromHex(found ? found->value : "").value_or("");
}

// The film itself, and what its list names.
int OpenSource(AVFormatContext* film, AVIOContext** io, const char* text, int,
               AVDictionary** options) {
    constexpr std::string_view Encrypted = "crypto+";
    std::string address = text;
    bool isEncrypted = address.starts_with(Encrypted);
    if (isEncrypted)
        address.erase(0, Encrypted.size());
    // Looked at once the prefix is off, so encrypted parts pass too. Other kinds of address, such
    // as file:, are refused.
    if (!address.starts_with("http://") && !address.starts_with("https://"))
        return AVERROR_PROTOCOL_NOT_FOUND;
    // Called without a check, so the film needs its interrupt_callback before Open, and must
    // outlive the source.
    auto isStopped = [film] {
        return film->interrupt_callback.callback(film->interrupt_callback.opaque) != 0;
    };
    std::unique_ptr<Source> source(new Source{{address, isStopped}});
    if (isEncrypted) {
        std::string key = Hex(*options, "key"), start = Hex(*options, "iv");
        if (key.size() != 16 || start.size() != 16)
            return AVERROR_INVALIDDATA;
        source->decipher.emplace(key, start);
    }
    if (!source->file.Open())
        return isStopped() ? AVERROR_EXIT : ErrorOf(source->file.Status());
    // Each block of CBC needs the one before it, so deciphering can't jump. Without a known size
    // there is no seeking either; a null callback tells libav so.
    bool canSeek = !isEncrypted && source->file.Size() >= 0;
    *io = avio_alloc_context(static_cast<std::uint8_t*>(av_malloc(BlockSize)), BlockSize, 0,
                             source.release(), &Read, nullptr, canSeek ? &Seek : nullptr);
    return 0;
}

int CloseSource(AVFormatContext*, AVIOContext* io) {
    delete static_cast<Source*>(io->opaque);
    // libav may have exchanged the buffer for another, so the one in `io` is freed, and not with
    // the context, which doesn't free it.
    av_freep(&io->buffer);
    avio_context_free(&io);
    return 0;
}

} // namespace

void FilmFromNet::End::operator()(AVIOContext* source) const { CloseSource(nullptr, source); }

int FilmFromNet::Open(AVFormatContext& film, std::string& address, Options& options) {
    film.io_open = &OpenSource;
    film.io_close2 = &CloseSource;
    // The HLS reader would reuse connections through libav's own HTTP streams, but behind these
    // stands a Source.
    options.Set("http_persistent", "0"); // connections are kept below
    options.Set("http_multiple", "0");
    int error = OpenSource(&film, &film.pb, address.c_str(), 0, options.Get());
    if (error < 0)
        return error;
    // libav leaves a pb that was set beforehand to its owner, so it is freed here.
    source_.reset(film.pb);
    // Relative names in a list are resolved against this address.
    address = static_cast<Source*>(film.pb->opaque)->file.Address();
    return 0;
}

} // namespace engine
