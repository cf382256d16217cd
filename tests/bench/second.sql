-- The second scale: what another maker's choice of keys, defaults and types makes of the tables in mbd.sql.
-- Loaded after that file. Sends must bring the same to both.

USE mbd;
SET sql_mode='';

-- One row for each seller, department, and family of a counter.
ALTER TABLE vendorkeys DROP INDEX vendor, ADD PRIMARY KEY (vendor);
ALTER TABLE departments DROP PRIMARY KEY, ADD UNIQUE (code), ADD id INT AUTO_INCREMENT PRIMARY KEY FIRST;
ALTER TABLE counterfamilies DROP PRIMARY KEY, ADD PRIMARY KEY (countercode, familycode),
  ADD UNIQUE (countercode, familyindex);

-- An article may stand there once for each of its PLUs.
ALTER TABLE items DROP PRIMARY KEY, ADD UNIQUE (code, plu), ADD id INT AUTO_INCREMENT PRIMARY KEY FIRST;

ALTER TABLE paymethods MODIFY counter SMALLINT NULL DEFAULT 1;
ALTER TABLE htickets MODIFY dattim TIMESTAMP(1) NULL ON UPDATE CURRENT_TIMESTAMP(1);

-- Defaults in place of NULL.
DELIMITER //
BEGIN NOT ATOMIC
  FOR changed IN (
    SELECT table_name, GROUP_CONCAT('MODIFY `', column_name, '` ', column_type, ' NOT NULL DEFAULT ',
        IF(column_default<>'NULL', column_default, IF(numeric_precision, 0, QUOTE('')))) columns
      FROM information_schema.columns WHERE table_schema='mbd' AND is_nullable='YES'
        AND table_name IN ('items','vendors','vendorkeys','barcode','nutritionalinfo','vats')
      GROUP BY table_name) DO
    EXECUTE IMMEDIATE CONCAT('ALTER TABLE ', changed.table_name, ' ', changed.columns);
  END FOR;
END//
DELIMITER ;

-- Each column has a type of its own.
ALTER TABLE items MODIFY expiring INT NULL DEFAULT 0, MODIFY onkey BIT NOT NULL;
ALTER TABLE vendorkeys MODIFY vendorkey VARCHAR(4) NOT NULL;
ALTER TABLE barcode MODIFY workmode CHAR(1);  -- a number would become the ENUM's value at that place
ALTER TABLE barcode MODIFY workmode ENUM('0','1','2') NOT NULL;
