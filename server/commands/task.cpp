#include "server/Commands.h"

namespace server {

// Where the tutorial goes on at the next login.
void finishGuideStep(Call& call) {
    call.player().newbie = call.number("taskId");
}

}  // namespace server
