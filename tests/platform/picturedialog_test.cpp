/*
 * Answers real modal dialogs from within. A dialog call blocks, so the step that answers it is
 * queued with soon() beforehand, runs while the dialog is open and finds it as the active modal
 * widget. The first test looks at the icons of the picture chooser; the second goes through
 * message boxes, file questions and a text question, if need be in a second process.
 */
#include "platform/forms/picturedialog.h"

#include <gtest/gtest.h>

#include <QFileDialog>
#include <QLineEdit>
#include <QListView>
#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>

#include "platform/doors/doors.h"
#include "platform/forms/application.h"
#include "tests/support/keyboard.h"
#include "tests/support/text.h"
#include "tests/support/windows.h"

TEST(PictureDialog, ShowsThePicturesThemselves) {
    const QTemporaryDir folder;
    for (const char* colour : {"red", "gold", "green"}) {
        QImage image(400, 300, QImage::Format_RGB32);
        image.fill(QColor(colour));
        ASSERT_TRUE(image.save(folder.filePath(colour + QString(".png"))));
    }
    // An empty file with a picture's ending puts an unreadable picture among the real ones; the
    // next has an ending the filter leaves out.
    QFile(folder.filePath("no picture.png")).open(QIODevice::WriteOnly);
    QFile(folder.filePath("notes.txt")).open(QIODevice::WriteOnly);

    soon([&] {
        auto* dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
        ASSERT_TRUE(dialog);
        const auto* list = dialog->findChild<QListView*>("listView");
        // Gives names with the colour at the centre of their icons. A general file icon wouldn't
        // show the pure #ff0000 that red.png was filled with.
        const auto colours = [&] {
            QStringList found;
            for (int row = 0; row < list->model()->rowCount(list->rootIndex()); ++row) {
                const QModelIndex file = list->model()->index(row, 0, list->rootIndex());
                const QImage icon = file.data(Qt::DecorationRole).value<QIcon>().pixmap(96).toImage();
                found.append(file.data().toString() + ' ' + icon.pixelColor(icon.rect().center()).name());
            }
            return found.join(u',');
        };
        // Icons may arrive after their rows, so the list is read again until the picture is there,
        // with events running in between.
        EXPECT_TRUE(QTest::qWaitFor([&] { return colours().contains("red.png #ff0000"); }))
            << colours().toStdString();
        picture(*dialog, "picture dialog");
        dialog->findChild<QLineEdit*>("fileNameEdit")->setText("gold.png");
        // QFileDialog makes accept() protected; through the base class it can be called and still
        // reaches the override.
        static_cast<QDialog*>(dialog)->accept();
    });
    EXPECT_EQ(choosePicture(nullptr, "Imagenes", folder.path(), "PNG Files (*.png)"),
              folder.filePath("gold.png"));
}

// Real message boxes come up only where someone is there: so this runs once more, on a screen that needs no
// server.
TEST(RealDoors, AskAndGiveTheAnswer) {
    if (!Application::someoneIsThere()) {
        QProcess again;
        QProcessEnvironment screen = QProcessEnvironment::systemEnvironment();
        screen.insert("QT_QPA_PLATFORM", "vnc:port=0");
        again.setProcessEnvironment(screen);
        // Lets the second run's failures appear in this run's output, as only its exit code is
        // checked here.
        again.setProcessChannelMode(QProcess::ForwardedChannels);
        again.start(QCoreApplication::applicationFilePath(), {"--gtest_filter=RealDoors.*"});
        EXPECT_TRUE(again.waitForFinished(60000) && again.exitCode() == 0);
        return;
    }
    Application::installDoors();
    // Queues the key first, since showMessage() returns only once the box is closed. Return gives
    // the preset answer; Escape gives Cancel where there is one, even against a preset Yes, and Ok
    // where that is the only button.
    const auto pressed = [](Qt::Key key, const Message& message) {
        soon([key] { press(*QApplication::activeModalWidget(), key); });
        return showMessage(message);
    };
    EXPECT_EQ(pressed(Qt::Key_Return, {"?", Icon::Question, Buttons::YesNo, Answer::No}), Answer::No);
    EXPECT_EQ(pressed(Qt::Key_Return, {"?", Icon::Warning, Buttons::OkCancel, Answer::Ok}), Answer::Ok);
    EXPECT_EQ(pressed(Qt::Key_Escape, {"?", Icon::None, Buttons::YesNoCancel, Answer::Yes}), Answer::Cancel);
    EXPECT_EQ(pressed(Qt::Key_Escape, {"!"}), Answer::Ok);

    // Whoever types hasn't seen it.
    const auto typed = [](const QString& text, const Message& message) {
        soon([text] {
            keys(text);
            // Closes a box that the typed keys left open; without this showMessage() wouldn't
            // return.
            if (QWidget* open = QApplication::activeModalWidget()) press(*open, Qt::Key_Escape);
        });
        return showMessage(message);
    };
    const Message question{"?", Icon::Question, Buttons::YesNoCancel, Answer::Yes};
    // Tab and Enter alone count as a choice: the focus moves from the preset Yes to No.
    EXPECT_EQ(typed("\t\n", question), Answer::No);
    EXPECT_EQ(typed("\tN\t\n", question), Answer::Yes);
    // The letter isn't taken for the No button: the box stays until Escape, which gives Cancel.
    EXPECT_EQ(typed("N\t", question), Answer::Cancel);
    EXPECT_EQ(typed("202\n1,15\n", {"!"}), Answer::Ok);
    // Enter straight after digits leaves the box open, and its button now names Escape as the way
    // out.
    soon([] {
        QWidget& message = *QApplication::activeModalWidget();
        keys("12\n");
        EXPECT_TRUE(message.findChild<QPushButton*>()->text().endsWith(" (Esc)"));
        press(message, Qt::Key_Escape);
    });
    showMessage(Message{"!"});

    const QTemporaryDir folder;
    const QString file = folder.filePath("tique.txt");
    // Open asks for a file that exists, so it is made beforehand, while the name for Save is still
    // free.
    QFile(file).open(QIODevice::WriteOnly);
    for (const auto& [kind, path] : {std::pair{FileQuestion::Open, file},
                                     {FileQuestion::Save, folder.filePath("nuevo.txt")},
                                     {FileQuestion::Folder, folder.path()}}) {
        soon([path = path] {
            auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
            dialog->findChild<QLineEdit*>("fileNameEdit")->setText(path);
            dialog->accept();
        });
        EXPECT_EQ(askFile({.kind = kind, .folder = folder.path()}), path);
    }
    soon([] { press(*QApplication::activeModalWidget(), Qt::Key_Return); });
    EXPECT_EQ(askText({.title = {}, .text = "?", .preset = "7"}), "7");
}
