#pragma once
#include <memory>

class Connection;
class Database;

// For SQL that a person has typed. While this object lives, no statement on the file can reach another file,
// change a setting of SQLite, or begin or end a transaction.
class Confined {
  public:
    explicit Confined(const Database& database);
    ~Confined();
    Confined(const Confined&) = delete;

  private:
    std::shared_ptr<Connection> connection;
};
