#pragma once
#include <memory>

class Connection;
class Database;

// For statements that a person has typed: while it lives, nothing that runs on the file reaches another file,
// changes a setting of the engine, or begins or ends a transaction.
class Confined {
  public:
    explicit Confined(const Database& database);
    ~Confined();
    Confined(const Confined&) = delete;

  private:
    std::shared_ptr<Connection> connection;
};
