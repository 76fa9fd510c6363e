// Posting: puts a picture or film into the user's album, and posts what lies there. The user reads why it failed.
//
//   Posting::Upload(form, {this, &Page::OnUploaded}, {this, &Page::OnRefused});
//   Posting::Publish(albumId, {{"content", words}, {"source", 2}, {"public", 1}}, posted, refused);
#pragma once

#include "net/http/SharedCall.h"

namespace engine {
class WebForm;
}

namespace Posting {

inline constexpr Event<> Posted{"Posting.Posted"}; // whatever it was, and from wherever

// "type" (1: a picture, 2: a film), "source" and the files. `done` gets its id in the album.
void Upload(const engine::WebForm& file, const Callback<std::string>& done,
            const Callback<>& failed);
// `done` gets the post.
void Publish(const std::string& albumId, const SharedCall::Form& about, const Callback<Json>& done,
             const Callback<>& failed);

} // namespace Posting
