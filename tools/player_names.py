"""Names by country. No surname is used twice, so that a shirt belongs to only one player.

A country has first names and the surnames that go with them, in one or two groups, or a list of whole names.
"""

NAMES = {
    "IND": (
        "Aarav Abeer Adhiraj Akshat Amogh Anirudh Arnav Atharv Bhuvan Chaitanya Daksh Darshan Devansh Eklavya Girish "
        "Hemant Hriday Jayant Kabir Kartikeya Keshav Laksh Madhav Manan Mihir Nakul Neel Omkar Parth Pranav Raghav "
        "Ranveer Rudra Samarth Shaurya Siddhant Tanmay Tejas Uday Vedant Vihaan Viraj Yuvan",
        "Ahluwalia Bakshi Bansal Barua Bhandari Bhargava Bhosale Bisht Chandok Chitnis Dalal Deshmukh Dhingra Dixit "
        "Gadgil Ganatra Ghoshal Godbole Goenka Gokhale Gowda Grover Handa Hazarika Hegde Inamdar Jaitly Jindal "
        "Joglekar Kadam Kalita Kamath Kapadia Karnik Kelkar Khandelwal Khanna Khurana Kotwal Lahiri Limaye Lodha "
        "Mahajan Mahanta Majithia Malhotra Mandal Marathe Mehrotra Menon Mirchandani Mohapatra Mudaliar Munshi Nagpal "
        "Nambiar Nanda Narang Oberoi Pai Paranjpe Parekh Pathania Pednekar Phadnis Pillai Prabhu Puri Rajagopal "
        "Ranade Rangnekar Rastogi Sabharwal Sachdeva Sahay Salvi Sanyal Sathe Sengupta Seth Shenoy Shetty Sibal Somani "
        "Subramani Suri Talwar Tandon Tilwani Upadhyay Vaidya Varghese Wadhwa Walia Zaveri",
    ),
    "AUS": (
        "Angus Blake Callum Cooper Darcy Ethan Flynn Harrison Jarrod Jett Lachie Mason Oscar Reece Riley Spencer Toby "
        "Zane Fletcher Heath",
        "Ashdown Barraclough Brannigan Calloway Carmody Dunstan Eastwick Fairweather Hartigan Holloway Mallory "
        "McAuliffe Pemberton Quilter Radford Sedgman Tierney Trewartha Underhill Wainwright",
    ),
    "ENG": (
        "Alfie Archie Barnaby Charlie Dominic Edmund Felix Freddie George Giles Hugo Jasper Kit Miles Ned Oliver "
        "Sebastian Wilfred Rupert Laurie",
        "Birtwhistle Blenkinsop Chadwick Clitheroe Dewhurst Eckersley Fothergill Garside Hargreaves Holroyd Ingleby "
        "Kershaw Mowbray Nuttall Pickersgill Sowerby Threlfall Utley Wetherall Wolstenholme",
    ),
    "NZL": (
        "Ari Blair Cody Dane Elliot Hemi Hunter Isaac Jed Kauri Liam Manaia Nikau Quinn Rangi Regan Tane Tobias "
        "Wiremu Zac",
        "Awatere Braithwaite Coatsworth Dalgety Fairbairn Galbraith Hohepa Kahurangi Mahuta McCorkindale Ngata Ormsby "
        "Paewai Parata Rangihuna Strathmore Tamihana Tipene Tuhoro Whitcombe",
    ),
    "SAF": (
        "Abri Christiaan Francois Gideon Hannes Jaco Kobus Pieter Riaan Stefan Werner",
        "Badenhorst Bezuidenhout Engelbrecht Fourie Geldenhuys Grobbelaar Jordaan Liebenberg Oosthuizen Terblanche",
        "Andile Bongani Katlego Lwazi Mandla Sibusiso Thabo Vusi Xolani Sandile",
        "Dlamini Hlatshwayo Khoza Mabaso Mahlangu Mthembu Nkosi Radebe Sithole Zwane",
    ),
    "PAK": (
        "Adeel Ahsan Arsalan Bilal Danish Daniyal Ehsan Faizan Ghazanfar Hamza Kamil Moeez Omair Rehan Saad Shahmir "
        "Talha Waqas Yasin Zohaib",
        "Arbab Awan Baloch Bangash Bukhari Chishti Gardezi Ghauri Hashmi Jatoi Kazmi Khattak Laghari Mirani Niazi "
        "Orakzai Qazi Soomro Tareen Warraich",
    ),
    "SLK": (
        "Ashan Chamal Dilan Gayan Hasitha Isuru Janith Kasun Madura Nuwan Oshan Pasindu Ravindu Sahan Tharaka Udara "
        "Vimukthi Yohan Lakmal Sachin",
        "Abeywardena Amarasekera Balasuriya Dahanayake Edirisinghe Ekanayake Gamlath Gunatilleke Illangakoon Jayakody "
        "Kannangara Liyanagama Munasinghe Nanayakkara Obeyesekere Ranatunge Samarakkody Tennakoon Wijeratne Yapa",
    ),
    "WIN": (
        "Alvin Cleon Curtis Darnell Denzil Dwight Elroy Garvin Jamal Kenrick Lennox Nigel Orlando Rawle Shaquan "
        "Terrence Tyrell Winston Leon Ricardo",
        "Augustin Belgrave Celestine Delsol Fontaine Gittens Grandison Hippolyte Innis Lacroix Mapp Modeste Octave "
        "Persad Prosper Quashie Ramcharan Regis Thibou Toussaint",
    ),
    "BAN": (
        "Arif Emon Faisal Habib Jamil Kamrul Lutfar Mahfuz Masum Nayeem Noman Raihan Rakib Sajid Shafin Tanim Tuhin "
        "Zahid Anik Sohag",
        "Akand Bhuiyan Chakladar Dewan Fakir Gazi Halder Howlader Karmakar Khandaker Majumder Matubbar Mollah Mridha "
        "Patwary Pramanik Sarder Sikder Talukder Tarafdar",
    ),
    "AFG": (
        "Abdullah Ajmal Asadullah Baryalai Emal Farhad Gulbaz Hamid Ihsan Jawad Khushal Matiullah Omid Qais Ramin "
        "Tariq Wahid Yama Zabihullah Rohullah",
        "Amarkhel Arghand Baheer Barakzai Daudzai Ghafoori Hotaki Jalalzai Karimzada Kharoti Lodin Mangal Momand "
        "Noorzai Popal Safi Tarakhil Wardak Yousufzai Zaland",
    ),
    "IRE": (
        "Aidan Brendan Cathal Cian Cillian Cormac Darragh Declan Fergal Fintan Lorcan Odhran Oisin Padraig Ronan "
        "Ruairi Tadhg Conall Eamon Donal",
        "Cassidy Corrigan Devlin Doherty Fennelly Gilhooly Hanratty Kavanagh Lafferty Maguire McGrattan McNulty "
        "Mulligan Nugent Prendergast Quigley Rafferty Scully Tuohy Tyrrell",
    ),
    "ZIM": (
        "Anesu Farai Garikai Kudakwashe Kudzai Munashe Ngoni Nyasha Panashe Rufaro Simba Tafadzwa Takudzwa Tapiwa "
        "Tawanda Tinashe Tonderai Trust",
        "Chidzero Chigova Chikwanda Gumbo Hove Kaseke Machona Makoni Mangwana Marufu Mavhunga Mudenda Mukanya Ncube "
        "Nyathi Rusike Shoko Tavengwa",
        "Gareth Ryan", "Whitfield Hartnell",
    ),
    "SCO": (
        "Alasdair Craig Duncan Ewan Fraser Gavin Hamish Iain Lewis Murdo Rory Struan Gregor Keir Finlay",
        "Abercrombie Balfour Carnegie Drummond Erskine Farquharson Haldane Kinnaird Lockerbie MacAllister MacCrimmon "
        "Ogilvie Pitcairn Rutherglen Urquhart",
    ),
    "NL": (
        "Daan Floris Gijs Hidde Jelle Joost Koen Lars Maarten Niels Ruben Sjoerd Thijs Wouter Jeroen",
        "Brouwer Dekkers Dijkstra Hofland Hoekstra Kuipers Nijhuis Oosterveld Pronk Ruijter Terpstra Verhoeven Vermeer "
        "Wijnands Zonneveld",
    ),
    "NEP": (
        "Aakash Bibek Bishal Dipesh Kiran Manish Nabin Niraj Pradip Prakash Ramesh Sagar Sujan Suman Umesh",
        "Acharya Adhikari Basnet Bhattarai Budhathoki Dahal Ghimire Koirala Magar Neupane Poudel Rijal Shrestha Tamang "
        "Thapa",
    ),
    "NAM": (
        "Hendrik Leonard Lukas Ruan Ulrich Wilhelm Zacharias",
        "Brandt Diergaardt Lindeque Rautenbach Steenkamp Vermaak",
        "Helao Immanuel Martin Nande Pandu Paulus Petrus Simon Tangeni",
        "Haimbodi Hangula Iita Kapenda Nangolo Ndeitunga Shilongo Tjirare Uushona",
    ),
    "PNG": (
        "Boio Frank Heni John Lakani Michael Oka Rabura Steven Toka Walo Gabriel Joseph Peter Samuel",
        "Aitsi Baruka Dogodo Geno Hegame Igara Kapana Lohia Mairi Nalau Raka Sevese Toua Wartovo Yauka",
    ),
    "HK": "Jason Cheung, Marcus Kwok, Kelvin Leung, Kunal Gidwani, Tahir Mirza, Adrian Tsang, Euan Merrick, "
          "Imtiaz Siddiqi, Warren Yip, Haroon Sheikh, Gregor Lockhart, Desmond Fung, Vivek Harjani, Edwin Lau, "
          "Rashid Qadri",
    "OMA": "Salim Balushi, Jignesh Vadgama, Khalfan Busaidi, Said Habsi, Nasser Hinai, Rupesh Trivedi, Hamed Kindi, "
           "Shakeel Qureshi, Mazin Lawati, Hitesh Rathod, Talal Maamari, Yaqoob Riyami, Faris Shukaili, Anwar Zadjali, "
           "Naseer Chattha",
    "UAE": "Vinod Kurian, Rashid Mansoori, Kashif Minhas, Saif Nuaimi, Arun Nedumaran, Sameer Haideri, Basil Thottam, "
           "Hamdan Suwaidi, Usman Khokhar, Zubair Sandhu, Zayed Ketbi, Jiten Lakhani, Ronak Bhimani, Farhan Wattoo, "
           "Majid Shamsi",
}

# Names for players who are in no national side, by country.
CLUB_NAMES = {
    "PAK": (
        "Aamir Arham Basit Fakhar Haider Junaid Kashan Luqman Mohsin Murtaza Noor Osama Qasim Rameez Salman Shayan "
        "Taimoor Umar Wasif Zeeshan",
        "Abbasi Achakzai Bhatti Bhutta Bugti Burki Chandio Dasti Domki Durrani Gabol Gondal Halepoto Jamali Janjua "
        "Jogezai Kakar Kasuri Khosa Kundi Lodhi Magsi Mahar Makhdoom Malhi Marri Mazari Mengal Noon Pirzada Raisani "
        "Rind Sadozai Tanoli Tiwana Turi Utmankhel Virk Zehri Joiya",
    ),
    "BAN": (
        "Abir Ashik Biplob Delwar Enam Fahim Galib Hasib Imran Jubair Khaled Mamun Mizan Nafis Ovi Parvez Rubel Shamim "
        "Tareq Yasir",
        "Baidya Bangali Bepari Biswas Choudhury Dafadar Dhali Faraji Gain Gharami Golder Hazari Jaigirdar Joardar "
        "Kabiraj Kanungo Kazi Khalashi Khansama Kutubi Laskar Majhi Mallick Miazi Mistry Nasker Nayek Paik Palwan "
        "Patari Peada Poddar Pradhan Rahut Sarkar Shikari Sowdagar Sutradhar Tapadar Zamadar",
    ),
    "AUS": (
        "Archer Beau Brock Campbell Clancy Dylan Eli Gus Hudson Jai Kane Levi Mitch Nate Patrick Quade Riley Sonny Tate "
        "Xavier",
        "Abernethy Ainslie Barwick Beaumaris Birchgrove Blackwood Brigstock Burrage Cadwell Carrick Coldstream "
        "Colquhoun Cranbourne Dalrymple Deverell Drayton Eltham Faraday Farnsworth Fenwick Gatton Glenrowan Goodacre "
        "Greenhalgh Hallett Hazelden Kilmore Langtry Lonsdale Marchetti Merriweather Narracott Northcote Papadakis "
        "Penhaligon Petrakis Ravenscroft Redfern Rossiter Sandford Selwyn Stockdale Tarrant Thornbury Tremayne Trentham "
        "Vasilakis Warburton Whitlock Winterbourne Wollaston Yarwood Zammit Bellingen Inverloch Kingsford Moorabool "
        "Strathaird",
    ),
}

# Names for Indians without a club.
UNCAPPED_NAMES = (
    "Advait Agastya Aniket Ayaan Chirag Dhruv Gaurav Harsh Hitesh Ishaan Jatin Karan Kunal Lalit Manas Mayank Naman "
    "Nikhil Ojas Piyush Prateek Rachit Reyansh Ritvik Rohan Sahil Sarthak Shlok Soham Sumedh Tarun Tushar Utkarsh Varun "
    "Veer Yash",
    "Adiga Agnihotri Apte Athavale Bagchi Bajoria Banthia Bedekar Belliappa Bhagwat Borkar Chakrapani Chaturvedi "
    "Chhabra Dabholkar Damle Daruwala Desikan Dhawle Duggal Gangwar Ghatge Gulati Haksar Hiremath Jakhar Jhala Juneja "
    "Kaikini Kalburgi Karandikar Khaitan Kohale Kripalani Kulshreshtha Lakhotia Lokhande Maheshwari Mehendale Mokashi "
    "Mundhra Murdeshwar Naidoo Padhye Palekar Panicker Patankar Pendse Phukan Potdar Purohit Raichand Rajwade "
    "Ramaswamy Rathore Ruia Sabnis Saklani Sarangi Shekhawat Shirodkar Singhania Swaminathan Thapar Tikekar Vaswani "
    "Venkatesan Vohra Wagle Yadgir Zutshi",
)
