// TODO(quests/campaigns): remove this once nobody includes it
#pragma once

#include "quests/campaigns/task_event_manager.h"
