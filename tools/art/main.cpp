// art_draw SOURCE TABLES OUT [STORE]: draws everything that the descriptions name and that has changed. What lies in
// the folder STORE from another checkout is taken from there. art_draw --contact OUT: contact sheets of what was drawn,
// in OUT/contact.
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <map>
#include <mutex>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "contact.h"
#include "lib/description.h"
#include "lib/sheet.h"

namespace fs = std::filesystem;
using namespace art;

namespace {

std::string contentOf(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream all;
    all << in.rdbuf();
    return all.str();
}

uint64_t stampOf(const std::string& text, uint64_t stamp = 0xcbf29ce484222325ull) {
    for (const char byte : text) stamp = (stamp ^ static_cast<unsigned char>(byte)) * 0x100000001b3ull;
    return stamp;
}

uint64_t stampOfFolder(const fs::path& folder) {
    std::set<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder)) files.insert(entry.path());
    uint64_t stamp = stampOf("");
    for (const fs::path& file : files) stamp = stampOf(contentOf(file), stamp);
    return stamp;
}

// Kinds whose files begin alike ("hero.cpp", "hero_head.cpp") belong together and may use each other.
uint64_t stampOfFamily(const fs::path& kinds, const std::string& file) {
    static std::map<std::string, uint64_t> known;
    const std::string family = file.substr(0, file.find_first_of("_."));
    const auto [found, fresh] = known.emplace(family, 0);
    if (!fresh) return found->second;
    std::set<fs::path> members;
    for (const auto& entry : fs::directory_iterator(kinds)) {
        const std::string name = entry.path().filename();
        if (name.substr(0, name.find_first_of("_.")) == family) members.insert(entry.path());
    }
    uint64_t stamp = stampOf("");
    for (const fs::path& member : members) stamp = stampOf(contentOf(member), stamp);
    return found->second = stamp;
}

// A job's stamp covers its lines, the kinds that draw them, and the library under all kinds.
std::string stampOf(const Job& job, const fs::path& source, uint64_t library) {
    uint64_t stamp = stampOf(job.name, library);
    stamp += job.options.flag("trim") + 2 * job.options.flag("full");
    std::set<uint64_t> kinds;
    for (const Item& item : job.items) {
        stamp = stampOf(item.line + "\n", stamp);
        kinds.insert(stampOfFamily(source / "kinds", Kind::find(item.kind).file));
    }
    for (const uint64_t kind : kinds) stamp = stampOf(std::to_string(kind), stamp);
    char text[20];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(stamp));
    return text;
}

void checkNames(const std::vector<Job>& jobs) {
    std::map<std::string, std::string> owner;
    const auto enter = [&](const std::string& name, const std::string& job) {
        const auto [found, fresh] = owner.emplace(name, job);
        if (!fresh) throw std::runtime_error(name + " stands in both " + found->second + " and " + job);
    };
    for (const Job& job : jobs) {
        enter(job.type == Job::Type::Sheet ? job.name + ".plist" : job.name, job.name);
        if (job.type != Job::Type::Sheet) continue;
        if (job.items.empty()) throw std::runtime_error("sheet " + job.name + " has no frames");
        for (const Item& item : job.items) enter(item.args.name + ".png", job.name);
    }
}

// The pictures of a job in the making; whoever draws the last one writes the file.
struct Work {
    const Job* job = nullptr;
    std::string stamp;
    std::vector<std::unique_ptr<Canvas>> pictures;
    std::atomic<size_t> left = 0;
};

std::vector<std::string> filesOf(const Job& job) {
    if (job.type == Job::Type::Sheet) return {job.name + ".png", job.name + ".plist"};
    return {job.name};
}

// Copies of what was drawn, named by their stamps, so that a second checkout needn't draw them again.
class Store {
public:
    explicit Store(fs::path folder) : _folder(std::move(folder)) {
        std::error_code gone;  // no room for it, or another build tidies up at the same time
        if (!_folder.empty()) fs::create_directories(_folder, gone);
        if (gone) _folder.clear();
        if (_folder.empty()) return;
        const auto old = fs::file_time_type::clock::now() - std::chrono::hours(24);
        for (const auto& entry : fs::directory_iterator(_folder)) {
            if (entry.last_write_time(gone) < old) fs::remove(entry.path(), gone);
        }
    }

    bool fetch(const Job& job, const std::string& stamp, const fs::path& out) const {
        if (_folder.empty()) return false;
        std::error_code missing;
        for (const std::string& file : filesOf(job)) {
            const fs::path kept = _folder / (stamp + "-" + file), aside = out / (file + ".new");
            fs::copy_file(kept, aside, fs::copy_options::overwrite_existing, missing);
            if (missing) return false;
            fs::rename(aside, out / file);
            fs::last_write_time(kept, fs::file_time_type::clock::now(), missing);
        }
        return true;
    }

    void keep(const Job& job, const std::string& stamp, const fs::path& out) const {
        if (_folder.empty()) return;
        std::error_code full;
        for (const std::string& file : filesOf(job)) {
            const fs::path kept = _folder / (stamp + "-" + file);
            const fs::path aside = kept.string() + "." + std::to_string(getpid());
            fs::copy_file(out / file, aside, fs::copy_options::overwrite_existing, full);
            if (!full) fs::rename(aside, kept, full);
        }
    }

private:
    fs::path _folder;
};

void finish(Work& work, const fs::path& out, const Store& store) {
    const Job& job = *work.job;
    if (job.type == Job::Type::Sheet) {
        std::vector<Frame> frames;
        for (size_t i = 0; i < job.items.size(); ++i) {
            frames.push_back({job.items[i].args.name + ".png", std::move(*work.pictures[i])});
        }
        writeSheet(out, job.name, frames, job.options.flag("trim"),
                   job.options.flag("full") ? ColorRange::All : ColorRange::Soft);
    } else if (job.type == Job::Type::Image) {
        writePicture(out / job.name, *work.pictures[0],
                     job.items[0].args.flag("full") ? ColorRange::All : ColorRange::Near);
    }
    work.pictures.clear();
    store.keep(job, work.stamp, out);
    writeFile(out / ".stamps" / job.name, work.stamp);
}

void drawAll(std::vector<std::unique_ptr<Work>>& works, const fs::path& out, const Store& store) {
    std::vector<std::pair<Work*, size_t>> tasks;
    for (const auto& work : works) {
        work->pictures.resize(work->job->items.size());
        work->left = work->pictures.size();
        for (size_t i = 0; i < work->pictures.size(); ++i) tasks.emplace_back(work.get(), i);
    }
    std::atomic<size_t> next = 0;
    std::mutex lock;
    std::string failure;
    const auto run = [&] {
        for (size_t at; (at = next++) < tasks.size();) {
            auto [work, i] = tasks[at];
            const Item& item = work->job->items[i];
            std::string what = item.place + ": " + item.args.name;
            try {
                const Kind& kind = Kind::find(item.kind);
                if (work->job->type == Job::Type::File) {
                    if (!kind.write) throw std::runtime_error(item.kind + " draws pictures, it writes no file");
                    writeFile(out / work->job->name, kind.write(item.args));
                } else {
                    if (!kind.paint) throw std::runtime_error(item.kind + " writes files, it draws no picture");
                    work->pictures[i] = std::make_unique<Canvas>(item.width, item.height);
                    kind.paint(*work->pictures[i], item.args);
                }
                if (--work->left > 0) continue;
                what = work->job->name;
                finish(*work, out, store);
            } catch (const std::exception& error) {
                const std::lock_guard guard(lock);
                failure += what + ": " + error.what() + "\n";
            }
        }
    };
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) threads.emplace_back(run);
    for (std::thread& thread : threads) thread.join();
    if (!failure.empty()) throw std::runtime_error(failure);
}

void writeIndex(const std::vector<Job>& jobs, const fs::path& out) {
    std::ostringstream index;
    index << "# frame or file, sheet (- for a file of its own), size\n";
    for (const Job& job : jobs) {
        for (const Item& item : job.items) {
            const bool sheet = job.type == Job::Type::Sheet;
            index << (sheet ? item.args.name + ".png" : job.name) << ' ' << (sheet ? job.name : "-") << ' ';
            index << item.width << 'x' << item.height << '\n';
        }
    }
    writeFile(out / "index.txt", index.str());
}

// Takes away what an earlier run wrote and nothing describes any more.
void removeStale(const std::vector<Job>& jobs, const fs::path& out) {
    std::set<std::string> names;
    for (const Job& job : jobs) names.insert(job.name);
    std::vector<fs::path> stale;
    for (const auto& entry : fs::directory_iterator(out / ".stamps")) {
        if (!names.contains(entry.path().filename())) stale.push_back(entry.path());
    }
    for (const fs::path& stamp : stale) {
        const std::string name = stamp.filename();
        fs::remove(out / name);
        fs::remove(out / (name + ".png"));
        fs::remove(out / (name + ".plist"));
        fs::remove(stamp);
    }
}

void build(const fs::path& source, const fs::path& tables, const fs::path& out, const Store& store) {
    const auto start = std::chrono::steady_clock::now();
    const std::vector<Job> jobs = readDescriptions(source / "sheets", tables);
    checkNames(jobs);
    fs::create_directories(out / ".stamps");
    const uint64_t library = stampOf(cairo_version_string(), stampOfFolder(source / "lib"));
    std::vector<std::unique_ptr<Work>> works;
    for (const Job& job : jobs) {
        auto work = std::make_unique<Work>();
        work->job = &job;
        work->stamp = stampOf(job, source, library);
        if (fs::exists(out / filesOf(job).back()) && contentOf(out / ".stamps" / job.name) == work->stamp) continue;
        if (store.fetch(job, work->stamp, out)) {
            writeFile(out / ".stamps" / job.name, work->stamp);
        } else {
            works.push_back(std::move(work));
        }
    }
    drawAll(works, out, store);
    removeStale(jobs, out);
    writeIndex(jobs, out);
    const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
    if (!works.empty()) std::printf("%zu of %zu drawn in %.1f s\n", works.size(), jobs.size(), seconds.count());
}

}  // namespace

int main(int count, char** words) {
    try {
        if (count == 3 && std::string(words[1]) == "--contact") {
            writeContactSheets(words[2]);
        } else if (count == 4 || count == 5) {
            build(words[1], words[2], words[3], Store(count == 5 ? words[4] : ""));
        } else {
            std::fputs("art_draw SOURCE TABLES OUT [STORE], or art_draw --contact OUT\n", stderr);
            return 2;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    return 0;
}
