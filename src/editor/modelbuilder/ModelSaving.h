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

} // namespace ModelSaving
