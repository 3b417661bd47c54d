#pragma once

/// A match written ball by ball, with the cards that a scorer fills in by the game's rules.
struct Written {
  const char* balls;
  const char* card;
};

/// A successful chase with everything that is rare: a stumping from a wide, byes from a no-ball, an overthrow, penalty
/// runs, batsmen who cross or retire, and bowlers who do not finish their over.
constexpr Written kEventfulMatch{R"(
20 overs
Lakeside: Abara, Bello, Castro, Dutt, Engel, Farah, Greig, Haas, Idowu, Joshi, Kerr, Lund
Highfield: Mendez, Nair, Okoro, Pike, Quinn, Rahman, Soto, Tamm, Usman, Voss, Weir, Young

Tamm: 1 Wd+1 0 0 0 2
Soto: 0
Tamm: 2 Nb 0 1 0 0 Nb+1lb ROn
Rahman to Bello, Castro: 0
Rahman: 6 0 1b Wd+4 4 Wd 0
Usman: 0 2 0 W 0 1
Soto: 0 0 1 1 0 0
Rahman: 0 0 4b 0 1 1
Weir: Wd 4 1 1 1 0 0
Tamm: 1 1 6 Wd 0 2 6
Weir: RO+1 1b 2 0 1 1
Voss: 0 1 6 1 1 0
Usman: 0 1 2 2 0 4
Soto: Wd 0 1 0 2 6 0
Rahman: 4 1 0 1 2 1
Voss: 1 0 0 6 0 2
Rahman: 1 1 0 0 4 1
Weir: 4 4 1 0 1 2
Voss: 0 4 4 0 6 0
Soto: 1 1 2 0 1 0
Tamm: 1 0 0 1 ROn 1
Weir: 6 1 4 1 1 1

Haas: 1 1 4 Nb+1 4 1 4
Kerr: 1 Nb+ROn 1+4 4 4 1 0
Joshi: 0 0 6 0 1 1
Greig: 1 0 1 1 Nb+2 1 1
Idowu: 1 0 1 Wb Wd 4 0
Joshi: 0 0 4 1 2 Wd+2 1
Kerr: 1 1 1 4b 4 4
Joshi: 1 0 1 1 1 2
Farah: Wd+RO 6 0 0 0 2 0
Greig: 0 6 0 0 1 1
Joshi: 1 0 1 1 1 Wb
Idowu: 1 1lb 0 1
Greig: 1 1
Haas: 0 1 0 RO+2 1 0
Kerr: 1 0 0 0 0 4
Idowu: 1 1 1 2 2 0
Kerr: 2 1 Wd+St
Kerr to Soto, Tamm: 4
Kerr: 1
Kerr to Tamm, Usman: 0
Kerr: 0
Greig: 1 4 Wd 2 0 1 2
Idowu: 1 Wd 1 6 1 0 1lb
Haas: 1 1+5p 2 0 1 1
)",
                                 R"(Lakeside 171/4 (20.0 overs)
  Abara                run out                  4 (  8)  0x4 0x6
  Bello                c, b Usman              13 ( 12)  0x4 1x6
  Castro               run out                 17 ( 13)  2x4 0x6
  Dutt                 not out                 70 ( 49)  5x4 3x6
  Engel                run out                 53 ( 35)  3x4 4x6
  Farah                not out                  6 (  3)  1x4 0x6
  Extras (w 6, nb 2)                            8
  Fall of wickets: 1-11 (Abara, 1.6), 2-30 (Bello, 3.4), 3-65 (Castro, 8.1), 4-156 (Engel, 18.5)
  Runs by over: 5 6 17 3 2 6 8 17 6 9 9 10 9 9 7 12 14 5 3 14
  Tamm                 3.5-0-31-0
  Soto                 3.1-0-17-0
  Rahman               4.0-0-39-0
  Usman                2.0-0-12-1
  Weir                 4.0-0-40-0
  Voss                 3.0-0-32-0
Highfield 172/6 (19.0 overs)
  Mendez               b Idowu                 20 ( 11)  2x4 0x6
  Nair                 run out                  7 (  4)  1x4 0x6
  Okoro                run out                 41 ( 24)  5x4 1x6
  Pike                 run out                 37 ( 33)  2x4 1x6
  Quinn                b Joshi                 11 ( 10)  0x4 1x6
  Rahman               run out                  4 (  4)  0x4 0x6
  Soto                 retired not out         12 (  8)  1x4 0x6
  Tamm                 not out                 22 ( 11)  1x4 1x6
  Usman                not out                  9 (  9)  0x4 0x6
  Extras (w 6, nb 3)                            9
  Fall of wickets: 1-19 (Nair, 1.1), 2-51 (Mendez, 4.4), 3-89 (Okoro, 8.0), 4-109 (Quinn, 10.6), 5-117 (Rahman, 12.4), 6-134 (Pike, 15.2)
  Runs by over: 17 16 8 8 7 11 15 6 9 8 4 5 4 5 7 9 11 11 11
  Haas                 3.0-0-32-0
  Kerr                 4.0-0-45-0
  Joshi                4.0-0-29-1
  Greig                3.2-0-29-0
  Idowu                3.4-0-28-1
  Farah                1.0-0-9-0
)"};

/// A match in which both sides are all out.
constexpr Written kBowlersMatch{R"(
20 overs
Lakeside: Abara, Bello, Castro, Dutt, Engel, Farah, Greig, Haas, Idowu, Joshi, Kerr, Lund
Highfield: Mendez, Nair, Okoro, Pike, Quinn, Rahman, Soto, Tamm, Usman, Voss, Weir, Young

Tamm: 0 6 1 4 1 2
Voss: 2 0 6 0 0 Wl
Usman: 0 2 1 4 1 6
Rahman: 0 1 1
Tamm: 1 Wd 0 1
Weir: 1 0 2b 1 1 1
Voss: Wb 1 0 0 0 W
Soto: Wd 0 0 1 0 W 0
Weir: 0 1 2 0 0 0
Tamm: 6 0 4 Wd 0 Wd 1 1
Voss: 1 0 0 4 0 W
Usman: 2 1 0 1 0 W
Tamm: 0 2lb W
Tamm to Haas, Idowu: 1
Tamm: 2lb 1
Weir: 4 1 2 0 4 1
Voss: 2 0 0 1 1 6
Soto: Wd 1 Wb Wd 0 Wb 1 1
Rahman: 6 0 Wd 6 0 0 2
Soto: 4 0 4 W

Farah: 1 1 4lb 0 4lb 0
Idowu: 0 2 W 0 Wd+4 1 4
Joshi: 1 4 1 0 0 W
Idowu to Pike, Mendez: 1
Idowu: 0 0 1 1 W
Greig: 1 1 4 1 4 Wl
Idowu: 0 1 W
Idowu to Pike, Soto: 4
Idowu: 0 1
Farah: 1 1 0 4 0 1
Greig: 1 0 0 0 W 4
Haas: 1 0 0 0 0 4
Joshi: 0 4 2 2 0 1
Greig: 1 W 4 2 1 1
Idowu: 1 1 0 4 1 4
Farah: 1
Kerr: 1 W 1 0 0
Haas: Wd 6 0 1 1 2 4
Greig: 4 1 1 1 0 Nb+1 1
Haas: W 0 0 0 0 RO
)",
                                R"(Lakeside 132/10 (16.4 overs)
  Abara                c, b Voss               22 ( 17)  0x4 2x6
  Bello                lbw b Voss              13 (  8)  1x4 1x6
  Castro               b Voss                  11 ( 10)  1x4 0x6
  Dutt                 c, b Voss               18 ( 16)  2x4 1x6
  Engel                c, b Soto                0 (  2)  0x4 0x6
  Farah                c, b Usman               7 ( 11)  0x4 0x6
  Greig                c, b Tamm                3 (  5)  0x4 0x6
  Haas                 b Soto                  17 ( 11)  1x4 1x6
  Idowu                not out                 25 ( 13)  1x4 2x6
  Joshi                b Soto                   0 (  2)  0x4 0x6
  Kerr                 c, b Soto                9 (  5)  2x4 0x6
  Extras (w 7, nb 0)                            7
  Fall of wickets: 1-22 (Bello, 1.6), 2-47 (Castro, 5.1), 3-48 (Abara, 5.6), 4-50 (Engel, 6.5), 5-72 (Dutt, 9.6), 6-76 (Farah, 10.6), 7-78 (Greig, 11.3), 8-106 (Haas, 14.2), 9-107 (Joshi, 14.4), 10-132 (Kerr, 16.4)
  Runs by over: 14 8 14 5 6 1 2 3 14 5 4 6 12 10 5 15 8
  Tamm                 3.3-0-37-1
  Voss                 4.0-0-24-4
  Usman                2.0-0-18-1
  Rahman               1.3-0-17-0
  Weir                 3.0-0-21-0
  Soto                 2.4-0-15-4
Highfield 122/10 (16.0 overs)
  Mendez               c, b Idowu              19 ( 12)  2x4 0x6
  Nair                 c, b Idowu               3 (  4)  0x4 0x6
  Okoro                c, b Joshi               6 (  6)  1x4 0x6
  Pike                 c, b Kerr               40 ( 31)  5x4 0x6
  Quinn                lbw b Greig              5 (  3)  1x4 0x6
  Rahman               c, b Idowu               0 (  1)  0x4 0x6
  Soto                 c, b Greig               1 (  5)  0x4 0x6
  Tamm                 c, b Greig               8 (  7)  2x4 0x6
  Usman                c, b Haas               21 ( 14)  3x4 0x6
  Voss                 not out                 16 (  8)  1x4 1x6
  Weir                 run out                  0 (  5)  0x4 0x6
  Extras (w 2, nb 1)                            3
  Fall of wickets: 1-12 (Nair, 1.3), 2-28 (Okoro, 2.6), 3-31 (Mendez, 3.6), 4-42 (Quinn, 4.6), 5-43 (Rahman, 5.3), 6-56 (Soto, 7.5), 7-75 (Tamm, 10.2), 8-96 (Pike, 12.3), 9-122 (Usman, 15.1), 10-122 (Weir, 15.6)
  Runs by over: 10 12 6 3 11 6 7 5 5 9 9 11 3 15 10 0
  Farah                2.1-0-18-0
  Idowu                4.0-0-32-3
  Joshi                2.0-0-15-1
  Greig                4.0-0-35-3
  Haas                 3.0-1-20-1
  Kerr                 0.5-0-2-1
)"};
