#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

// The phone's Java side. Where a Java VM runs it answers; elsewhere a table of stand-ins does.
namespace engine::java {

// ---- To Java
using Argument = std::variant<int, float, std::string>;
// Calls a static method. None when there is no such class or method; an empty text from methods without a result.
std::optional<std::string> call(const std::string& className, const std::string& method, const std::string& signature,
                                const std::vector<Argument>& arguments = {});
using StandIn = std::function<std::string(const std::vector<Argument>&)>;
// Answers where no VM runs.
void standIn(const std::string& className, const std::string& method, const std::string& signature, StandIn function);

// ---- From Java: what each exported call does. The game registers it; it runs on the main thread. Fields are the text
// fields of the object that came with the call, missing ones are left out.
using Fields = std::map<std::string, std::string>;
void on(const std::string& exportName, std::function<void(const Fields&)> handler);
// What the exports do; desktops and tests call it themselves.
void receive(const std::string& exportName, const Fields& fields = {});

}  // namespace engine::java
