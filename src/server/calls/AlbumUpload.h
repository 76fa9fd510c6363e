// AlbumUpload: brings a picture or a film into the user's album, once. Its file gets a name of its own, by which it is found
// there when the answer is lost. Who sends the same one meanwhile gets that answer, too.
#pragma once

#include "net/http/WebManager.h"

namespace AlbumUpload {
// "type" (1: a picture, 2: a film) and the files, of which "image" is one. `done` gets the reply, or the same "upload_info"
// from the album.
void Send(const engine::WebForm& files, const Callback<Json>& done, const Callback<Json>& failed,
          Asking how = Asking::Busy);
} // namespace AlbumUpload
