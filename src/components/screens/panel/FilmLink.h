// FilmLink: whether what somebody pasted leads to a film: a file, or a page that holds one. It only looks, and loads
// no film for it.
//
//   FilmLink::Check(link, {this, [this](FilmLink::Kind kind) { ... }});
#pragma once

class FilmLink {
public:
    // Malformed: no address of a file or page. Broken: nobody answers, or there is no film.
    enum class Kind { Malformed, Broken, File, Page };

    static void Check(const std::string& link, const Callback<Kind>& done);
    static bool IsAddress(std::string_view text); // http or https
    static bool IsFile(std::string_view address); // its ending is that of a film
};
