#pragma once

#include <string_view>

#include "server/Call.h"

// To add a command: one line in commands/list.inc, and the function in commands/<module>.cpp.
namespace server {

#define COMMAND(name, function) void function(Call& call);
#include "server/commands/list.inc"
#undef COMMAND

using Command = void (*)(Call& call);
// Null for an unknown one.
Command findCommand(std::string_view name);

}  // namespace server
