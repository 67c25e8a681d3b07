// Feeds a door with the inputs of a folder and with variations of them. Arguments: the folder, how many variations
// (3000), the first one's number (0).
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <random>
#include <string>
#include <vector>

// Defined by the fuzz test that this runner is linked with; libFuzzer calls the same function.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size);

namespace {

using Random = std::mt19937;

// Gives 0 to limit - 1, and 0 for a limit of 0, where the remainder would divide by zero.
std::size_t below(Random& random, std::size_t limit) {
    return limit ? random() % limit : 0;
}

// Copies 1 to 24 bytes, fewer near the end of the text. An empty text gives an empty piece.
std::string piece(Random& random, const std::string& text) {
    const auto start = below(random, text.size());
    return text.substr(start, 1 + below(random, 24));
}

// Makes one to six changes to a randomly chosen seed, of which there must be at least one. All
// choices come from the generator passed in, so the same state and the same seeds give the same
// text; Plan::input relies on that.
std::string vary(Random& random, const std::vector<std::string>& seeds) {
    static const std::string oddities[] = {"0",
                                           "-1",
                                           "2147483648",
                                           "1e999",
                                           "99999999999999999999",
                                           "\xff\xff\xff\xff",
                                           std::string(4, '\0'),
                                           "\"",
                                           "{",
                                           "[[",
                                           "]",
                                           "}",
                                           "<",
                                           ">",
                                           "</",
                                           "%s%n",
                                           "\\u",
                                           ",,"};
    std::string text = seeds[below(random, seeds.size())];
    for (auto changes = 1 + below(random, 6); changes > 0; --changes) {
        // May be the end itself: insertions then append, while the cases that change a byte in
        // place have to check for it.
        const auto at = below(random, text.size() + 1);
        switch (below(random, 7)) {
            case 0:
                if (at < text.size()) text[at] = char(random());
                break;
            case 1:
                // The shift binds tighter than the ^, so exactly one bit flips: 'a' (0x61) with
                // bit 1 becomes 'c' (0x63).
                if (at < text.size()) text[at] = char(text[at] ^ 1 << below(random, 8));
                break;
            case 2:
                text.erase(at, 1 + below(random, 16));
                break;
            case 3:
                text.insert(at, piece(random, text));
                break;
            case 4:
                text.insert(at, piece(random, seeds[below(random, seeds.size())]));
                break;
            case 5:
                text.insert(at, oddities[below(random, std::size(oddities))]);
                break;
            case 6:
                // Cuts off the rest in only one of four cases, since a cut can lose nearly the
                // whole text.
                if (below(random, 4) == 0) text.resize(at);
                break;
        }
    }
    return text;
}

// Numbers all inputs in one row: first the seeds as they are, beginning with the empty one, then
// the variations.
struct Plan {
    std::vector<std::string> seeds{""};
    std::size_t variations = 3000;
    std::size_t first = 0;

    std::size_t count() const { return seeds.size() + variations; }
    // Depends on nothing but the plan and the index, so the parent process can make a crashing
    // input again. With 10 files there are 11 seeds: index 11 is the first variation and uses the
    // random seed "first", index 12 uses first + 1. A run that starts at 3000 thus continues one
    // of 3000 variations.
    std::string input(std::size_t index) const {
        if (index < seeds.size()) return seeds[index];
        Random random{std::uint32_t(first + index - seeds.size())};
        return vary(random, seeds);
    }
};

void feedAll(const Plan& plan, volatile std::size_t& current) {
    // The log has nothing to say here; a sanitizer's report goes its own way.
    if (FILE* silence = std::fopen("/dev/null", "w")) stderr = silence;
    for (std::size_t i = 0; i < plan.count(); ++i) {
        // Noted before the call, because a crash leaves no chance afterwards. The parent reads it
        // from shared memory.
        current = i;
        const std::string input = plan.input(i);
        LLVMFuzzerTestOneInput(reinterpret_cast<const std::uint8_t*>(input.data()), input.size());
        // Of this program's own time: a busy machine checks as much as an idle one.
        if (i >= plan.seeds.size() && std::clock() > 20 * CLOCKS_PER_SEC) {
            // Seeds are all fed, however long they take; their time counts, but the run can stop
            // only after a variation.
            std::printf("Stopped after %zu inputs: it has worked for 20 seconds\n", i + 1);
            return;
        }
    }
}

}  // namespace

// Returns 0 when all went well, 1 after a crash and 2 when there is no folder argument or the
// folder is empty.
int main(int count, char** arguments) {
    if (count < 2) return std::fprintf(stderr, "Which folder?\n"), 2;
    Plan plan;
    if (count > 2) plan.variations = std::strtoul(arguments[2], nullptr, 10);
    if (count > 3) plan.first = std::strtoul(arguments[3], nullptr, 10);
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(arguments[1])) files.push_back(entry.path());
    // A directory lists its files in no fixed order, but the order decides which seed an index
    // means and so what each variation looks like.
    std::sort(files.begin(), files.end());
    for (const auto& path : files) {
        std::ifstream file(path, std::ios::binary);
        plan.seeds.emplace_back(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
    }
    // Asks the files and not the seeds, which hold the empty one from the start.
    if (files.empty()) return std::fprintf(stderr, "%s holds no inputs\n", arguments[1]), 2;

    // The door is opened in a process of its own, so that its input can be told after a crash.
    const auto current = static_cast<std::size_t*>(
        mmap(nullptr, sizeof(std::size_t), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    // Forked after the seeds are read, so both processes hold the same plan and an index means the
    // same input in each.
    const pid_t child = fork();
    if (child == 0) {
        feedAll(plan, *current);
        // Ends the child here; otherwise it would run on into the parent's part.
        std::exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // Anything but 0 counts as a crash: death by a signal as well as an exit with an error code.
    if (status == 0) return 0;
    const std::string found = std::string(arguments[0]) + ".found";
    std::ofstream(found, std::ios::binary) << plan.input(*current);
    std::fprintf(stderr, "Input %zu of %zu crashes the door. It lies in %s\n", *current, plan.count(), found.c_str());
    return 1;
}
