// Measures what loading all configuration tables costs against parsing the same files with the JSON library alone:
//     build/release/bin/bench_tables assets (./bench does it)
// Not a test: figures need a quiet machine. The ratio travels between machines.
#include <json/reader.h>

#include <ctime>
#include <filesystem>

#include "Classes/data/ConfigDatabase.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

constexpr double highestRatio = 1.5;

double processorMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

template <class F>
double cost(F&& work) {
    const double start = processorMilliseconds();
    work();
    return processorMilliseconds() - start;
}

double median(std::vector<double> costs) {
    const auto middle = costs.begin() + std::ptrdiff_t(costs.size() / 2);
    std::nth_element(costs.begin(), middle, costs.end());
    return *middle;
}

// The database names each file that it misses.
std::vector<std::string> filesOfTheDatabase() {
    std::vector<std::string> files;
    engine::Files::setSearchFolders({});
    engine::setLogHook([&](const std::string& line) {
        const std::size_t end = line.find(".json: ");
        if (end != std::string::npos) files.push_back(line.substr(0, end) + ".json");
    });
    util::ConfigDatabase();
    engine::setLogHook(nullptr);
    return files;
}

void parse(const std::string& file) {
    const std::string text = engine::Files::read(file);
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    Json::Value value;
    reader->parse(text.data(), text.data() + text.size(), &value, nullptr);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::fprintf(stderr, "Which folder?\n"), 2;
    if (!std::freopen("/dev/null", "w", stderr)) return 1;  // the log
    const std::vector<std::string> files = filesOfTheDatabase();
    engine::Files::setSearchFolders({std::filesystem::absolute(arguments[1]).string() + "/"});

    std::vector<double> parsing, loading, ratios;
    for (int round = 0; round < 40; ++round) {
        parsing.push_back(cost([&] { std::for_each(files.begin(), files.end(), parse); }));
        std::unique_ptr<util::ConfigDatabase> database;
        loading.push_back(cost([&] {
            database = std::make_unique<util::ConfigDatabase>();
            // The first lookup in a table reads its ids.
            database->getSkillDetailByNumber(0);
            database->getMonsterByID(0);
            database->getDestinyByDestinyID(0);
            database->getHeroByID(0);
        }));
        ratios.push_back(loading.back() / parsing.back());
    }
    const double ratio = median(ratios);
    std::printf("%zu files: parsing %.2f ms | loading %.2f ms | ratio %.2f of %g%s\n", files.size(), median(parsing),
                median(loading), ratio, highestRatio, ratio <= highestRatio ? "" : ", MISSED");
    return ratio <= highestRatio ? 0 : 1;
}
