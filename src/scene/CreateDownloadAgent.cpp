/*
 * Describes the type alone; its download method never calls back.
 */
#include "scene/CreateDownloadAgent.h"

DESCRIBE(CreateDownloadAgent, BaseManager<CreateDownloadAgent>)
