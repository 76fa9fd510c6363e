// ModelSaving: how a model gets into the list of the user's own, as a draft or published.
#pragma once

#include "net/http/SharedCall.h"

namespace ModelSaving {

// The id that the model has from now on; "" when the server refuses. An empty "element_id" makes a new one.
void Save(SharedCall::Form form, const Callback<std::string>& done);

// To the user, who knows already when there was no answer.
void SayWhy(const Json& refusal);

// Of the published model that is being built at, or "".
std::string PublishedId();

// Ids, or "".
struct Publishing {
    std::string replaced;   // a draft, or what was published before; "": it becomes a new model
    std::string spentDraft; // is deleted afterwards
};
// `isAlone`: it is all that is being built. Otherwise the draft stays with the others, and so does what was published.
Publishing HowToPublish(bool isAlone);

} // namespace ModelSaving
