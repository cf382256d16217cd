-- What the sample shop has beside global.dat, which has no records for it. A user enters this in the windows.

insert into iva (tipo, valor, descripcion, tran_iva) values
  (0, 0, 'EXENTO', ''), (1, 4, 'SUPERREDUCIDO', ''), (2, 10, 'REDUCIDO', ''), (3, 21, 'GENERAL', ''),
  (4, 0, '', ''), (5, 0, '', '');

-- The counter's bar-code masks: sale, supermarket and packing, in the network and alone.
insert into gen_sam (tipo, destino, numero, redlocal, baja, tran_txt, txt01, txt02, txt04, txt06, txt07, txt09) values
  ('cbCod', 1, 1, 0, 0, ' ', '20TTTTIIIIII', '20TTTTIIIIII', '21CCCCCIIIII', '20TTTTIIIIII', '20TTTTIIIIII', '21CCCCCIIIII');

-- The masks for tickets that come without a code.
insert into codbar (codi_ident, secc_maqui, secc_eqp, borrado, cb_vnt, cb_sup) values
  (1, 1, 0, 0, '20TTTTIIIIII', '20TTTTIIIIII'), (1, 1, 1, 0, '20TTTTIIIIII', '20TTTTIIIIII');

-- The lines of department 1, and the header and legend of scale 1.
insert into gen_sam (tipo, destino, numero, redlocal, baja, tran_txt, txt01, txt02, txt06, txt11) values
  ('free', 1, 1, 0, 0, ' ', 'Carne, fruta y quesos', '', '', 'MERCADO'),
  ('eqpfree', 2, 1, 0, 0, ' ', 'MERCADO DE PRUEBA', 'Calle Mayor 5, Villaprueba', 'GRACIAS POR SU VISITA', '');
