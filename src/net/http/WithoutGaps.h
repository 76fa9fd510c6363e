// WithoutGaps: some servers and editors leave a null where a row of a list was, and one of those would end whatever goes
// through the list. Replies come without them; a text within a reply is for whoever reads it:
//
//   auto lines = WithoutGaps(Json::Parse(text).value_or(Json()));
#pragma once

Json WithoutGaps(Json json);
