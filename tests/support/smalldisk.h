#pragma once
#include <sched.h>
#include <sys/mount.h>
#include <sys/statvfs.h>

#include <QDir>
#include <QTemporaryDir>
#include <QTemporaryFile>
#include <system_error>

// A real disk that can be made full, mounted on an empty folder, which is made if need be. Only this test and
// the threads and programs that it starts afterwards see it. It needs root, as the bench does.
class SmallDisk {
  public:
    explicit SmallDisk(const QString& folder) : place(QFile::encodeName(folder)), taken(folder + "/taken") {
        QDir().mkpath(folder);
        check(unshare(CLONE_NEWNS));
        check(mount(nullptr, "/", nullptr, MS_REC | MS_SLAVE, nullptr));
        check(mount("tmpfs", place.constData(), "tmpfs", 0, roomy));
        // Size 0 would mean no limit, so a file without a name always takes a block.
        if (!taken.open() || !taken.putChar(0) || !taken.flush()) check(-1);
    }
    ~SmallDisk() { umount2(place.constData(), MNT_DETACH); }

    // From now on only so many bytes more fit, in blocks of 4 KB. What is deleted makes room again.
    void fill(qint64 bytesLeft = 0) const {
        struct statvfs disk;
        check(statvfs(place.constData(), &disk));
        const qint64 used = qint64((disk.f_blocks - disk.f_bfree) * disk.f_frsize);
        resize("size=" + QByteArray::number(used + bytesLeft));
    }
    void makeRoom() const { resize(roomy); }

  private:
    static constexpr char roomy[] = "size=2g";
    static void check(int result) {
        if (result != 0) throw std::system_error(errno, std::generic_category(), "small disk");
    }
    void resize(const QByteArray& size) const {
        check(mount(nullptr, place.constData(), nullptr, MS_REMOUNT, size.constData()));
    }

    const QByteArray place;
    QTemporaryFile taken;
};

// Puts a test's whole program folder on `disk`. Name it first: class Bad : public OnSmallDisk, public InShop.
class OnSmallDisk {
    const QTemporaryDir place;
    const QByteArray usual = QFile::encodeName(QDir::tempPath());

  protected:
    OnSmallDisk() { qputenv("TMPDIR", QFile::encodeName(place.path())); }
    ~OnSmallDisk() { qputenv("TMPDIR", usual); }

    const SmallDisk disk{place.path()};
};
