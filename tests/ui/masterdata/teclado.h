/*
 * Gives form tests a shop in language 0, shorthand for reading rows and messages, and a way to run
 * work while another writer holds the shop.
 */
#pragma once
#include "tests/support/content.h"
#include "tests/support/heldshop.h"
#include "tests/support/keyboard.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"

class Editing : public InShop {
  protected:
    Editing() { speak(0); }
    ~Editing() override { closeWindows(); }

    QString rows(const QString& sql) const { return content(shop, sql); }
    // Takes only the newest message off the queue; older ones stay.
    QString told() { return person.messages.isEmpty() ? QString() : person.messages.takeLast().text; }

    // While another program writes.
    void whileHeld(const std::function<void()>& work) {
        const OtherProgram writer = holdShop(shop);
        work();
    }
};
