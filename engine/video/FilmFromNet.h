// FilmFromNet: has the library that reads films ask servers by our own requests, which know where they may lead. For
// .cpp files only.
#pragma once

#include <memory>
#include <string>

struct AVFormatContext;
struct AVIOContext;

namespace engine {

class Options;

class FilmFromNet {
public:
    // Before the film is opened, as what `address` then says: redirects may have led elsewhere. An error number of the
    // library, or 0. The film's interrupt_callback ends what still waits.
    int Open(AVFormatContext& film, std::string& address, Options& options);

private:
    struct End {
        void operator()(AVIOContext* source) const;
    };
    std::unique_ptr<AVIOContext, End> source_; // to be there for as long as the film
};

} // namespace engine
