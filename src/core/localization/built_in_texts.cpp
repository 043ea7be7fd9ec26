// The texts that are needed before any file is there, or when none comes.

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/string_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "tessel/data/digests.h"
#include "tessel/data/format.h"

namespace wrenholt {

// A language without a text of its own shows the English one.
struct LocalizationManager::Translations {
    // in() falls back to this field without checking it, and inUserLocale() makes a std::string of
    // the result, which a null pointer would break. So each Translations has to set the English
    // text. The names in the braces must also keep the order of these fields, as C++ demands for
    // designated initializers.
    const char* english;
    // From here on a field may stay null, which in() takes to mean that the language has no text
    // of its own. The pointers lead to string literals, which live as long as the program, so a
    // struct built for a single call may hand them out. A new language needs a field here and a
    // row in in().
    const char* russian = nullptr;
    const char* german = nullptr;
    const char* french = nullptr;
    const char* latvian = nullptr;
    const char* italian = nullptr;
    const char* spanish = nullptr;
    const char* japanese = nullptr;
    // Persian belongs to the locale "ar_DZ" in in().
    // LanguageHelper::applyCurrentFontForUserLocale() tests for the same code when it picks the
    // font, so the two have to change together.
    const char* persian = nullptr;

    // The language is enough.
    const char* in(std::string_view locale) const {
        // Each row ties a full locale name to its text. English has no row: "en_US" matches
        // nothing here and falls through to the last line, just as an unknown locale does.
        const std::pair<std::string_view, const char*> texts[] = {
            {"ru_RU", russian}, {"de_DE", german},  {"fr_FR", french},   {"lv_LV", latvian},
            {"it_IT", italian}, {"es_ES", spanish}, {"ja_JP", japanese}, {"ar_DZ", persian}};
        // The name in the table must start with the given locale, not the other way round. So "de"
        // and "de_DE" both find German, while "de_AT" and "de-DE" find nothing and get English.
        // Any name starts with an empty text, so without the check for it an empty locale would
        // get the first row, Russian. A matching row whose text is null is passed over, which also
        // ends in English.
        for (const auto& [name, text] : texts)
            if (!locale.empty() && name.starts_with(locale) && text) return text;
        // Reached when no row fits or the fitting one has no text. The caller can't tell the two
        // cases apart.
        return english;
    }
};

// Most getters below build a Translations in their call and pass it through here. The result is a
// copy, so it outlives both that struct and the locale.
std::string LocalizationManager::inUserLocale(const Translations& translations) const {
    // The locale is asked for at each call and not kept, so after a change of language the next
    // text comes in the new one. Strings handed out before stay as they were.
    return translations.in(getUserLocale());
}

// German and French have no entry, as they would write "Version {0}" just like English. With
// version 42 the result is "Version 42" for "de_DE" and "Versija 42" for "lv_LV".
std::string LocalizationManager::getVersionString(int version) const {
    return tessel::formatText(inUserLocale({.english = "Version {0}",
                                            .russian = "Версия {0}",
                                            .latvian = "Versija {0}",
                                            .italian = "Versione {0}",
                                            .spanish = "Versión {0}",
                                            .japanese = "バージョン {0}",
                                            .persian = "نسخه {0}"}),
                              version);
}

// This text has no placeholder, so it goes out without formatText(). All nine languages have their
// wording here, and English shows up for other locales only through the fallback in in().
std::string LocalizationManager::getLoaderLoadingResourceString() const {
    return inUserLocale({.english = "Resource loading...",
                         .russian = "Загрузка ресурсов...",
                         .german = "Dateien werden geladen ...",
                         .french = "Chargement des ressources...",
                         .latvian = "Notiek resursu ielāde...",
                         .italian = "Caricamento delle risorse...",
                         .spanish = "Cargando recursos...",
                         .japanese = "リソースを読み込んでいます...",
                         .persian = "در حال بارگذاری منابع..."});
}

// The argument is the space that is still lacking, in bytes, and not the size of the download: the
// English text asks the player to free just this much.
std::string LocalizationManager::getSpaceIsNotEnoughtString(int64_t notEnoughtBytes) const {
    // The French, Italian, Spanish and Japanese texts have no {0} and ask for more space without
    // an amount. Whoever adds one there need not change the call below, which passes the amount
    // for each language.
    const std::string text = inUserLocale(
        {.english = "There is not enough free space to download additional resources. Please free {0}.",
         .russian = "Недостаточно свободного места для загрузки дополнительных ресурсов. Пожалуйста, "
                    "освободите {0}.",
         .german = "Der Speicherplatz reicht nicht, um weitere Dateien zu laden. Es fehlen {0}.",
         .french = "L’espace libre ne suffit pas pour télécharger la suite du jeu. Libère un peu d’espace.",
         .latvian = "Nepietiek brīvas vietas papildu resursu lejupielādei. Lūdzu, atbrīvo {0}.",
         .italian = "Non c'è abbastanza spazio per scaricare altre risorse. Libera un po' di spazio.",
         .spanish = "No hay espacio suficiente para descargar más recursos. Libera algo de espacio.",
         .japanese = "追加リソースをダウンロードするための空き容量が足りません。空き容量を増やしてください。",
         .persian = "فضای خالی برای دانلود منابع بیشتر کافی نیست. لطفاً این مقدار فضا آزاد کنید: {0}."});
    // The translations contain no unit of size, so the number has to arrive as finished text. That
    // is why the bytes go through StringHelper first and not into {0} as a bare number.
    return tessel::formatText(text, StringHelper::bytesToString(notEnoughtBytes));
}

// The line jokes instead of naming the step. As getPreloadWindowToMemoryString() has another joke,
// the words on the screen still tell which of the two steps is running.
std::string LocalizationManager::getPreloadAssetToMemoryString() const {
    return inUserLocale({.english = "Growing a grass...",
                         .russian = "Выращиваем траву...",
                         .german = "Das Gras wächst ...",
                         .french = "L’herbe pousse...",
                         .latvian = "Audzējam zāli...",
                         .italian = "L'erba sta crescendo...",
                         .spanish = "Cultivando la hierba...",
                         .japanese = "草を育てています...",
                         .persian = "در حال پرورش چمن..."});
}

// This speaks only of looking for updates. That some were found is told by
// getNewUpdatesMessageString(), with getNewUpdatesButtonText() as the word for its button.
std::string LocalizationManager::getLoaderCheckUpdateString() const {
    return inUserLocale({.english = "Updates check...",
                         .russian = "Проверка обновлений...",
                         .german = "Suche nach Neuerungen ...",
                         .french = "Recherche de mises à jour...",
                         .latvian = "Atjauninājumu pārbaude...",
                         .italian = "Controllo degli aggiornamenti...",
                         .spanish = "Buscando actualizaciones...",
                         .japanese = "更新を確認しています...",
                         .persian = "در حال بررسی به‌روزرسانی‌ها..."});
}

std::string LocalizationManager::getPreloadWindowToMemoryString() const {
    return inUserLocale({.english = "Collecting rumours in the suburbs...",
                         .russian = "Собираем слухи в окрестностях...",
                         .german = "In der Umgebung werden Gerüchte gesammelt ...",
                         .french = "On recueille les rumeurs des environs...",
                         .latvian = "Vācam baumas apkārtnē...",
                         .italian = "Raccogliamo le voci dei dintorni...",
                         .spanish = "Recogiendo rumores en los alrededores...",
                         .japanese = "近所のうわさを集めています...",
                         .persian = "در حال جمع کردن شایعات حومه شهر..."});
}

std::string LocalizationManager::getLoaderGoString() const {
    return inUserLocale({.english = "Let's go!",
                         .russian = "Поехали!",
                         .german = "Los geht’s!",
                         .french = "C’est parti !",
                         .latvian = "Aiziet!",
                         .italian = "Si parte!",
                         .spanish = "¡Vamos!",
                         .japanese = "さあ、始めましょう！",
                         .persian = "بزن بریم!"});
}

std::string LocalizationManager::getConnectionToTheServerString() const {
    return inUserLocale({.english = "The connection to the server has been lost. Please restart the game.",
                         .russian = "Связь с сервером потеряна. Пожалуйста, перезапустите игру.",
                         .german = "Die Verbindung zum Server ist abgerissen. Bitte starte das Spiel neu.",
                         .french = "La connexion au serveur a été perdue. Relance le jeu.",
                         .latvian = "Savienojums ar serveri ir zaudēts. Lūdzu, palaid spēli vēlreiz.",
                         .italian = "La connessione al server è stata persa. Riavvia il gioco.",
                         .spanish = "Se ha perdido la conexión con el servidor. Reinicia el juego.",
                         .japanese = "サーバーとの接続が切れました。ゲームを再起動してください。",
                         .persian = "ارتباط با سرور قطع شد. لطفاً بازی را دوباره اجرا کنید."});
}

// Unlike getNewUpdatesMessageString(), this asks the player to wait and come back later, as there
// is nothing to be done on the player's side.
std::string LocalizationManager::getUpdatingMessageString() const {
    // Long texts are written as several literals, which the compiler joins with nothing in
    // between. The space at the end of a piece is therefore part of the sentence: without it "a
    // little " and "bit later." would run together.
    return inUserLocale(
        {.english =
             "Dear Friends, game update is coming! Please, have a break and try to load the game a little "
             "bit later.",
         .russian = "Дорогие друзья, игра обновляется! Пожалуйста, отдохните и зайдите в игру немного позже.",
         .german =
             "Liebe Freunde, das Spiel wird gerade erneuert! Macht bitte eine Pause und versucht es etwas "
             "später noch einmal.",
         .french =
             "Chers amis, une mise à jour du jeu arrive ! Faites une pause et revenez un peu plus tard.",
         .latvian = "Dārgie draugi, spēle tiek atjaunināta! Lūdzu, atpūtieties un mēģiniet vēlreiz nedaudz "
                    "vēlāk.",
         .italian = "Cari amici, il gioco si sta aggiornando! Fate una pausa e riprovate un po' più tardi.",
         .spanish =
             "Queridos amigos, ¡el juego se está actualizando! Tomaos un descanso y volved a intentarlo "
             "un poco más tarde.",
         .japanese = "ただいまゲームを更新しています！少し休憩してから、もう一度お試しください。",
         .persian = "دوستان عزیز، بازی در حال به‌روزرسانی است! "
                    "لطفاً کمی استراحت کنید و کمی بعد دوباره وارد شوید."});
}

// The \n splits the text into the news and what the player has to do. The restart is left to the
// player: this method only supplies words and sets nothing going.
std::string LocalizationManager::getNewUpdatesMessageString() const {
    return inUserLocale(
        {.english = "Hooray! Some useful updates are found! ;)\nClose and restart the game.",
         .russian = "Ура! Найдены полезные обновления! ;)\nЗакройте и снова запустите игру.",
         .german = "Hurra! Es gibt nützliche Neuerungen! ;)\nBeende das Spiel und starte es neu.",
         .french = "Hourra ! Des mises à jour utiles sont là ! ;)\nFerme et relance le jeu.",
         .latvian = "Urā! Atrasti noderīgi atjauninājumi! ;)\nAizver spēli un palaid to vēlreiz.",
         .italian = "Evviva! Ci sono aggiornamenti utili! ;)\nChiudi e riavvia il gioco.",
         .spanish = "¡Hurra! ¡Hay actualizaciones útiles! ;)\nCierra y reinicia el juego.",
         .japanese = "やった！新しい更新があります ;)\nゲームを終了して、もう一度起動してください。",
         .persian = "هورا! به‌روزرسانی‌های مفیدی پیدا شد! ;)\nبازی را "
                    "ببندید و دوباره اجرا کنید."});
}

std::string LocalizationManager::getNewUpdatesButtonText() const {
    return inUserLocale({.english = "Update",
                         .russian = "Обновить",
                         .german = "Neu laden",
                         .french = "Mettre à jour",
                         .latvian = "Atjaunināt",
                         .italian = "Aggiorna",
                         .spanish = "Actualizar",
                         .japanese = "更新",
                         .persian = "به‌روزرسانی"});
}

// In English, French, Italian and Spanish this is word for word the text of
// getConnectionToTheServerString(). The other languages tell a server that doesn't answer from a
// lost connection. A new wording in one of those four languages has to be made in both methods if
// they are to stay alike.
std::string LocalizationManager::getServerErrorMessageString() const {
    return inUserLocale(
        {.english = "The connection to the server has been lost. Please restart the game.",
         .russian = "Сервер не отвечает. Пожалуйста, перезапустите игру.",
         .german = "Der Server antwortet nicht. Bitte starte das Spiel neu.",
         .french = "La connexion au serveur a été perdue. Relance le jeu.",
         .latvian = "Serveris neatbild. Lūdzu, palaid spēli vēlreiz.",
         .italian = "La connessione al server è stata persa. Riavvia il gioco.",
         .spanish = "Se ha perdido la conexión con el servidor. Reinicia el juego.",
         .japanese = "サーバーが応答しません。ゲームを再起動してください。",
         .persian =
             "سرور پاسخ نمی‌دهد. لطفاً بازی را دوباره اجرا کنید."});
}

// Adds the language of the current user and leaves the work to the overload below.
std::string LocalizationManager::getNoticeString(const std::string& notice) const {
    return getNoticeString(notice, getUserLocale());
}

// Turns a notice of the form "key:detail" into a sentence for the player. As it is static and gets
// the language as an argument, it can be used without a LocalizationManager. A notice it doesn't
// know comes back unchanged, so plain text may be passed through it as well.
std::string LocalizationManager::getNoticeString(const std::string& notice, std::string_view language) {
    // Built once, at the first call, and then shared by all later ones. The keys are views of
    // literals, so they stay valid. The keys are also the first half of the notices: renaming one
    // here without its sender makes the raw notice appear on the screen. There is no Italian,
    // Spanish, Japanese or Persian here, so those players read English. The text for
    // "unsaved_estates" has no {0}: it sends the reader to whoever runs the server, and what
    // follows the colon isn't shown.
    static const std::map<std::string_view, Translations> troubles = {
        {"damaged_file",
         {.english = "The file with your estate is damaged:\n{0}\n"
                     "We have left it as it is. Put a copy in its place, or move it away to begin anew.",
          .russian = "Файл с вашей усадьбой повреждён:\n{0}\n"
                     "Мы его не тронули. Положите на его место копию или уберите его, чтобы начать заново.",
          .german = "Die Datei mit deinem Hof ist beschädigt:\n{0}\n"
                    "Wir haben sie so gelassen. Lege eine Kopie an ihre Stelle, oder nimm sie weg, um neu "
                    "anzufangen.",
          .french = "Le fichier de ton domaine est abîmé :\n{0}\n"
                    "Nous n’y avons pas touché. Mets une copie à sa place, ou retire-le pour tout "
                    "recommencer.",
          .latvian = "Fails ar tavu muižu ir bojāts:\n{0}\n"
                     "Mēs to neesam aiztikuši. Noliec tā vietā kopiju vai pārvieto to, lai sāktu no jauna."}},
        {"missing_file",
         {.english = "The file with your estate isn't there any more:\n{0}\n"
                     "Please bring it back. Perhaps it was moved, or its disk isn't connected.",
          .russian = "Файла с вашей усадьбой больше нет на месте:\n{0}\n"
                     "Пожалуйста, верните его. Возможно, его переместили или не подключён диск.",
          .german = "Die Datei mit deinem Hof ist nicht mehr da:\n{0}\n"
                    "Bitte bring sie zurück. Vielleicht wurde sie verschoben, oder ihr Laufwerk ist nicht "
                    "verbunden.",
          .french = "Le fichier de ton domaine n’est plus là :\n{0}\n"
                    "Remets-le en place. Il a peut-être été déplacé, ou son disque n’est pas branché.",
          .latvian = "Faila ar tavu muižu vairs nav savā vietā:\n{0}\n"
                     "Lūdzu, atgriez to. Varbūt tas ir pārvietots vai nav pievienots tā disks."}},
        {"missing_key",
         {.english = "The key to your estate is missing or doesn't fit:\n{0}\n"
                     "Please bring this file back. It lay beside the estate where you played before.",
          .russian = "Ключ от вашей усадьбы пропал или не подходит:\n{0}\n"
                     "Пожалуйста, верните этот файл. Он лежал рядом с усадьбой там, где вы играли раньше.",
          .german = "Der Schlüssel zu deinem Hof fehlt oder passt nicht:\n{0}\n"
                    "Bitte bring diese Datei zurück. Sie lag neben dem Hof, wo du früher gespielt hast.",
          .french = "La clé de ton domaine manque ou n’est pas la bonne :\n{0}\n"
                    "Remets ce fichier en place. Il était à côté du domaine, là où tu jouais avant.",
          .latvian = "Tavas muižas atslēgas nav, vai arī tā neder:\n{0}\n"
                     "Lūdzu, atgriez šo failu. Tas atradās blakus muižai tur, kur spēlēji iepriekš."}},
        {"full_disk",
         {.english = "The disk is full, so your estate can't be saved:\n{0}\nPlease free some space.",
          .russian = "Диск заполнен, и усадьбу не удаётся сохранить:\n{0}\n"
                     "Пожалуйста, освободите немного места.",
          .german = "Der Speicher ist voll, dein Hof lässt sich nicht sichern:\n{0}\n"
                    "Bitte schaffe etwas Platz.",
          .french = "Le disque est plein, ton domaine ne peut pas être enregistré :\n{0}\n"
                    "Libère un peu de place.",
          .latvian = "Disks ir pilns, un tavu muižu nevar saglabāt:\n{0}\n"
                     "Lūdzu, atbrīvo mazliet vietas."}},
        {"unsaved_estates",
         {.english = "The estates here can't be saved at the moment. Whoever runs this server finds the "
                     "reason in its log.",
          .russian = "Сейчас здесь не удаётся сохранять усадьбы. Тот, кто запустил этот сервер, найдёт "
                     "причину в его журнале.",
          .german = "Die Höfe hier lassen sich gerade nicht sichern. Wer diesen Server gestartet hat, findet "
                    "den Grund in seinem Protokoll.",
          .french = "Les domaines d’ici ne peuvent pas être enregistrés pour le moment. Celui qui a lancé ce "
                    "serveur en trouvera la raison dans son journal.",
          .latvian = "Šobrīd muižas te nevar saglabāt. Tas, kurš palaida šo serveri, iemeslu atradīs tā "
                     "žurnālā."}},
        {"locked_file",
         {.english = "Your estate can't be saved, as this file can't be written:\n{0}\n"
                     "Please see whether it or its folder is write-protected.",
          .russian = "Усадьбу не удаётся сохранить: в этот файл нельзя писать:\n{0}\n"
                     "Пожалуйста, проверьте, не защищены ли он или его папка от записи.",
          .german = "Dein Hof lässt sich nicht sichern, denn in diese Datei kann nicht geschrieben "
                    "werden:\n{0}\nBitte sieh nach, ob sie oder ihr Ordner schreibgeschützt ist.",
          .french = "Ton domaine ne peut pas être enregistré, car ce fichier refuse l’écriture :\n{0}\n"
                    "Vérifie si lui ou son dossier est protégé.",
          .latvian = "Tavu muižu nevar saglabāt, jo šajā failā nevar rakstīt:\n{0}\n"
                     "Lūdzu, pārbaudi, vai tas vai tā mape nav aizsargāta pret rakstīšanu."}},
    };
    // Only the first colon divides the notice, so the detail may hold more of them.
    // "missing_file:D:/estate" has it at 12, which gives the key "missing_file" and the detail
    // "D:/estate".
    const size_t end = notice.find(':');
    // Without a colon, end is npos and substr() takes the whole notice as the key. That does no
    // harm, as the next line sorts this case out. The key must match exactly, with its case and
    // without spaces.
    const auto trouble = troubles.find(std::string_view(notice).substr(0, end));
    // Both tests are needed. A bare "full_disk" is a known key but has no colon, and npos + 1
    // wraps round to 0, so the whole notice would be put in as its own detail. A text such as
    // "Note: hello" has a colon but no known key. Both come back as they are.
    if (end == notice.npos || trouble == troubles.end()) return notice;
    // The detail may be empty: "unsaved_estates:" is a complete notice, but its colon can't be
    // left out.
    return tessel::formatText(trouble->second.in(language), notice.substr(end + 1));
}

// The reason is put in as it comes and isn't translated here, so it should already be a sentence
// in the player's language.
std::string LocalizationManager::getUnsavedMovesString(const std::string& reason) const {
    // The text makes a promise: after the message there is one more try to save, and then the game
    // closes. Code that shows it has to act in this order, or the words must change with it.
    const std::string text = inUserLocale(
        {.english = "Your last moves aren't saved yet!\n{0}\nAfter this message we try once more, and close "
                    "the game.",
         .russian = "Ваши последние действия ещё не сохранены!\n{0}\nПосле этого сообщения мы попробуем ещё "
                    "раз и закроем игру.",
         .german = "Deine letzten Züge sind noch nicht gesichert!\n{0}\nNach dieser Nachricht versuchen wir "
                   "es noch einmal und beenden das Spiel.",
         .french = "Tes dernières actions ne sont pas encore enregistrées !\n{0}\nAprès ce message, nous "
                   "essayons encore une fois, puis le jeu se ferme.",
         .latvian =
             "Tavas pēdējās darbības vēl nav saglabātas!\n{0}\nPēc šī ziņojuma mēs mēģināsim vēlreiz un "
             "aizvērsim spēli."});
    // {0} has a line to itself between the two sentences, so a reason of several lines fits in
    // too.
    return tessel::formatText(text, reason);
}

// Takes the language as an argument and reads nothing from the object, much like the notice texts
// above. For "it" or "ja_JP" the result is English, as only five languages are given.
std::string LocalizationManager::getLockedFolderString(const std::string& folder, std::string_view language) {
    const Translations text{
        .english = "The game keeps your estate in this folder, but can't write to it:\n{0}",
        .russian = "Игра хранит вашу усадьбу в этой папке, но не может в неё писать:\n{0}",
        .german = "Das Spiel bewahrt deinen Hof in diesem Ordner auf, kann aber nicht hineinschreiben:\n{0}",
        .french = "Le jeu garde ton domaine dans ce dossier, mais ne peut pas y écrire :\n{0}",
        .latvian = "Spēle glabā tavu muižu šajā mapē, bet nevar tajā rakstīt:\n{0}"};
    // The folder is shown exactly as it was passed, on a line of its own, so that a long path
    // stays readable and can be found on the disk.
    return tessel::formatText(text.in(language), folder);
}

// Gives the question, its two answers and a hint in one go, all in the same language. Each of the
// four has the same five translations, so a player never sees an English button below a Latvian
// question. Keep it so when a language is added.
LocalizationManager::Question LocalizationManager::getNewEstateQuestion(std::string_view language) {
    // The text assures the player that the old estate isn't deleted. Whatever follows the answer
    // "yes" has to keep to that.
    const Translations text{
        .english = "Do you want to begin a new estate instead? Nothing of the old one is deleted.",
        .russian = "Хотите вместо этого начать новую усадьбу? Старая при этом не удаляется.",
        .german = "Möchtest du stattdessen einen neuen Hof anfangen? Vom alten wird nichts gelöscht.",
        .french = "Veux-tu plutôt commencer un nouveau domaine ? Rien de l’ancien n’est effacé.",
        .latvian = "Vai gribi tā vietā sākt jaunu muižu? No vecās nekas netiek izdzēsts."};
    // The buttons name what will happen instead of a plain yes or no, so they make sense even to a
    // player who skips the question.
    const Translations yes{.english = "Begin anew",
                           .russian = "Начать заново",
                           .german = "Neu anfangen",
                           .french = "Recommencer",
                           .latvian = "Sākt no jauna"};
    // The second answer closes the game. It doesn't lead back to the estate that caused the
    // question.
    const Translations no{.english = "Close the game",
                          .russian = "Закрыть игру",
                          .german = "Spiel beenden",
                          .french = "Fermer le jeu",
                          .latvian = "Aizvērt spēli"};
    // The hint offers a way that needs no button: another folder given at the start. The option
    // --data is spelled the same in each language, and only the word that stands for the folder is
    // translated.
    const Translations ifUnseen{
        .english = "You can begin a new estate in another folder: --data FOLDER",
        .russian = "Новую усадьбу можно начать в другой папке: --data ПАПКА",
        .german = "Einen neuen Hof kannst du in einem anderen Ordner anfangen: --data ORDNER",
        .french = "Tu peux commencer un nouveau domaine dans un autre dossier : --data DOSSIER",
        .latvian = "Jaunu muižu vari sākt citā mapē: --data MAPE"};
    // The values are given by position: question, yes, no, hint. If two of them changed places,
    // the compiler would not notice.
    return {text.in(language), yes.in(language), no.in(language), ifUnseen.in(language)};
}

// French has an entry although the word is the same, because the English text ends with a full
// stop and the fallback would bring that along.
std::string LocalizationManager::getMessageString() const {
    return inUserLocale({.english = "Message.",
                         .russian = "Сообщение",
                         .german = "Nachricht",
                         .french = "Message",
                         .latvian = "Paziņojums",
                         .italian = "Messaggio",
                         .spanish = "Mensaje",
                         .japanese = "お知らせ",
                         .persian = "پیام"});
}

// A question to be answered with yes or no, which are the words that getBtnOkText() and
// getBtnNoText() supply.
std::string LocalizationManager::getCloseAppString() const {
    return inUserLocale({.english = "Are you sure to close the game?",
                         .russian = "Вы уверены, что хотите закрыть игру?",
                         .german = "Möchtest du das Spiel wirklich beenden?",
                         .french = "Veux-tu vraiment fermer le jeu ?",
                         .latvian = "Vai tiešām gribi aizvērt spēli?",
                         .italian = "Vuoi davvero chiudere il gioco?",
                         .spanish = "¿Seguro que quieres cerrar el juego?",
                         .japanese = "本当にゲームを終了しますか？",
                         .persian = "مطمئنید که می‌خواهید بازی را ببندید؟"});
}

// Despite the name the word is "Yes" and not "OK", so it suits a question and reads oddly below a
// mere statement.
std::string LocalizationManager::getBtnOkText() const {
    return inUserLocale({.english = "Yes",
                         .russian = "Да",
                         .german = "Ja",
                         .french = "Oui",
                         .latvian = "Jā",
                         .italian = "Sì",
                         .spanish = "Sí",
                         .japanese = "はい",
                         .persian = "بله"});
}

// Italian and Spanish are left out on purpose of the fallback: their word is "No" too, so in()
// gives them the right one from English.
std::string LocalizationManager::getBtnNoText() const {
    return inUserLocale({.english = "No",
                         .russian = "Нет",
                         .german = "Nein",
                         .french = "Non",
                         .latvian = "Nē",
                         .japanese = "いいえ",
                         .persian = "نه"});
}

std::string LocalizationManager::getBtnPlayText() const {
    return inUserLocale({.english = "Play",
                         .russian = "Играть",
                         .german = "Spielen",
                         .french = "Jouer",
                         .latvian = "Spēlēt",
                         .italian = "Gioca",
                         .spanish = "Jugar",
                         .japanese = "プレイ",
                         .persian = "بازی"});
}

// Chooses between two texts at each call, depending on where the server runs.
std::string LocalizationManager::getSlowInternetString() const {
    // With the server on the same machine a delay can't come from the internet, so the player is
    // only asked to wait. This text has five languages, and an Italian, Spanish, Japanese or
    // Persian player reads "One moment, please..." here.
    if (StaticConfig::instance().LOADER_PARAMS.isServerOnThisMachine())
        return inUserLocale({.english = "One moment, please...",
                             .russian = "Одну минутку...",
                             .german = "Einen Moment bitte ...",
                             .french = "Un instant...",
                             .latvian = "Vienu mirklīti..."});
    // For a server elsewhere the connection is named as the cause. These texts cover all nine
    // languages.
    return inUserLocale({.english = "Slow internet connection...",
                         .russian = "Медленное соединение с интернетом...",
                         .german = "Langsame Internetverbindung ...",
                         .french = "Connexion internet lente...",
                         .latvian = "Lēns interneta savienojums...",
                         .italian = "Connessione internet lenta...",
                         .spanish = "Conexión a internet lenta...",
                         .japanese = "インターネット接続が遅くなっています...",
                         .persian = "اینترنت کند است..."});
}

// The message gives no cause and has no place for one. Code that knows why the payment failed has
// to record that elsewhere, as the player can't pass it on from this text.
std::string LocalizationManager::getIssueOnPurchaseMessage() const {
    return inUserLocale(
        {.english = "Unable to process payment. :( Please contact support service.",
         .russian = "Не удалось провести платёж. :( Пожалуйста, обратитесь в службу поддержки.",
         .german = "Die Zahlung hat nicht geklappt. :( Bitte wende dich an den Kundendienst.",
         .french = "Le paiement n’a pas abouti. :( Écris à l’assistance.",
         .latvian = "Maksājumu neizdevās apstrādāt. :( Lūdzu, sazinies ar atbalsta dienestu.",
         .italian = "Non è stato possibile elaborare il pagamento. :( Contatta l'assistenza.",
         .spanish = "No se ha podido procesar el pago. :( Ponte en contacto con el servicio de asistencia.",
         .japanese = "お支払いを処理できませんでした :( サポートまでお問い合わせください。",
         .persian = "پرداخت انجام نشد. :( لطفاً با پشتیبانی تماس بگیرید."});
}

std::string LocalizationManager::getCopiedMessage() const {
    return inUserLocale({.english = "Copied to clipboard",
                         .russian = "Скопировано в буфер обмена",
                         .german = "In die Zwischenablage kopiert",
                         .french = "Copié dans le presse-papiers",
                         .latvian = "Nokopēts starpliktuvē",
                         .italian = "Copiato negli appunti",
                         .spanish = "Copiado al portapapeles",
                         .japanese = "クリップボードにコピーしました",
                         .persian = "در کلیپ‌بورد کپی شد"});
}

// LanguageHelper::applyCurrentFontForUserLocale() searches for the Russian wording, "Ваш ID:", to
// recognise such a line. If the Russian text changes here, that search has to change as well.
std::string LocalizationManager::getYourIDText() const {
    return inUserLocale({.english = "Your ID:",
                         .russian = "Ваш ID:",
                         .german = "Deine ID:",
                         .french = "Ton ID :",
                         .latvian = "Tavs ID:",
                         .italian = "Il tuo ID:",
                         .spanish = "Tu ID:",
                         .japanese = "あなたのID：",
                         .persian = "شناسه شما:"});
}

std::string LocalizationManager::getClickToCopy() const {
    return inUserLocale({.english = "Click to copy",
                         .russian = "Скопировать",
                         .german = "Kopieren",
                         .french = "Touche pour copier",
                         .latvian = "Pieskaries, lai kopētu",
                         .italian = "Clicca per copiare",
                         .spanish = "Haz clic para copiar",
                         .japanese = "クリックしてコピー",
                         .persian = "برای کپی کلیک کنید"});
}

// Puts whatever it gets as md5DeviceId behind the word and neither hashes nor shortens it. With
// "a1b2c3d" and "fr" the result is "Fermier_a1b2c3d".
std::string LocalizationManager::getFarmerCharacterName(std::string_view md5DeviceId,
                                                        std::string_view userLocale) {
    // German has no entry and gets "Farmer_{0}", which is the German word as well. The Persian
    // text has no {0}, so all players with that locale get the same name, without the id. The
    // struct can be constexpr because it holds nothing but pointers to literals.
    constexpr Translations names{.english = "Farmer_{0}",
                                 .russian = "Фермер_{0}",
                                 .french = "Fermier_{0}",
                                 .latvian = "Fermeris_{0}",
                                 .italian = "Contadino_{0}",
                                 .spanish = "Granjero_{0}",
                                 .japanese = "農家_{0}",
                                 .persian = "کشاورز"};
    return tessel::formatText(names.in(userLocale), md5DeviceId);
}

// Works like getFarmerCharacterName(), with the locale as an argument, so a name can also be made
// for a language other than the current one.
std::string LocalizationManager::getPlayerCharacterName(std::string_view md5DeviceId,
                                                        std::string_view userLocale) {
    // German needs its own entry here, as "Spieler" differs from the English word. The Persian
    // name again comes without the id.
    constexpr Translations names{.english = "Player_{0}",
                                 .russian = "Игрок_{0}",
                                 .german = "Spieler_{0}",
                                 .french = "Joueur_{0}",
                                 .latvian = "Spēlētājs_{0}",
                                 .italian = "Giocatore_{0}",
                                 .spanish = "Jugador_{0}",
                                 .japanese = "プレイヤー_{0}",
                                 .persian = "بازیکن"};
    return tessel::formatText(names.in(userLocale), md5DeviceId);
}

// The third of the names that getUnknownCharacterName() chooses from. A further kind needs a
// method like this and a branch there.
std::string LocalizationManager::getWarriorCharacterName(std::string_view md5DeviceId,
                                                         std::string_view userLocale) {
    constexpr Translations names{.english = "Warrior_{0}",
                                 .russian = "Воин_{0}",
                                 .german = "Krieger_{0}",
                                 .french = "Guerrier_{0}",
                                 .latvian = "Karotājs_{0}",
                                 .italian = "Guerriero_{0}",
                                 .spanish = "Guerrero_{0}",
                                 .japanese = "戦士_{0}",
                                 .persian = "جنگجو"};
    return tessel::formatText(names.in(userLocale), md5DeviceId);
}

// Makes a name for a character that has none. It reads the device ID and the configured type
// through GameContext, so apiManager, its platform and dynamicConfig must be set before the first
// call.
std::string LocalizationManager::getUnknownCharacterName() const {
    // The same device ID gives the same seven characters each time, so the name stays the same as
    // long as the type and the language do. Seven characters of a digest can coincide for two
    // devices, so the name is for display and not for telling players apart.
    const std::string id = tessel::md5(GameContext::apiManager->platform->deviceID()).substr(0, 7);
    const std::string type = GameContext::dynamicConfig->unknownCharacterNameType();
    if (type == "player") return getPlayerCharacterName(id, getUserLocale());
    if (type == "warrior") return getWarriorCharacterName(id, getUserLocale());
    // Any type other than "player" and "warrior" ends here, including an empty or misspelt one, so
    // there is always a name.
    return getFarmerCharacterName(id, getUserLocale());
}

}  // namespace wrenholt
