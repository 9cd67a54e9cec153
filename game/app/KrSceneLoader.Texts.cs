using Kr.Localization;

namespace Kr;

// What is said while the game's texts are still missing: they come with the content. So these few stand here, in English and German.
public sealed partial class KrSceneLoader
{
    private const string Title = "Groundwork";

    private static string Okay => "OK";

    private static string Retry => Say("Try again", "Noch einmal");

    private static string Close => Say("Close", "Schließen");

    private static string Settings => Say("Settings", "Einstellungen");

    private static string permissionHeader => Say("Permission", "Berechtigung");

    private static string permissionsDescription => Say(
        "The game keeps its content in the storage of this device. Please allow that when you are asked next.",
        "Das Spiel legt seine Inhalte im Speicher dieses Geräts ab. Bitte erlauben Sie das bei der nächsten Frage.");

    private static string permissionsDeniedText => Say(
        "Without access to the storage the game can't begin. You will be asked again at the next start.",
        "Ohne Zugriff auf den Speicher kann das Spiel nicht beginnen. Beim nächsten Start werden Sie noch einmal gefragt.");

    private static string permissionsBlockedText => Say(
        "The game has no access to the storage. You can allow it in the settings of this device.",
        "Das Spiel hat keinen Zugriff auf den Speicher. Sie können ihn in den Einstellungen dieses Geräts erlauben.");

    private static string obb_start_download =>
        Say("Starting download of expansion file.", "Der Download der Erweiterungsdatei beginnt.");

    private static string obb_resume_download =>
        Say("Resuming download of expansion file.", "Der Download der Erweiterungsdatei geht weiter.");

    private static string obb_download_complete =>
        Say("Download of expansion file complete.", "Die Erweiterungsdatei ist heruntergeladen.");

    private static string obb_create_folder => Say("Creating folder for game data.", "Der Ordner für die Spieldaten wird angelegt.");

    private static string obb_getting_file_content =>
        Say("Getting expansion file content.", "Der Inhalt der Erweiterungsdatei wird geholt.");

    private static string obb_preparing_extraction => Say("Preparing extraction of data.", "Die Daten werden entpackt.");

    private static string obb_download_progress =>
        Say("Downloading expansion file: {0}%", "Die Erweiterungsdatei wird heruntergeladen: {0} %");

    private static string obb_file => Say("Expansion File", "Erweiterungsdatei");

    private static string obb_connection => Say(
        "You are not connected to a Wifi Network. Do you really want to download the expansion file?",
        "Sie sind mit keinem WLAN verbunden. Möchten Sie die Erweiterungsdatei wirklich herunterladen?");

    private static string obb_not_connected => Say(
        "You are not connected to the internet. This is required to download the expansion file.",
        "Sie sind nicht mit dem Internet verbunden. Das ist nötig, um die Erweiterungsdatei herunterzuladen.");

    private static string obb_storage => Say("Storage", "Speicher");

    private static string obb_no_storage => Say("Could not access storage.", "Der Speicher ist nicht zugänglich.");

    private static string obb_no_source => Say(
        "Can't find obb file. Please check your internet connection!",
        "Die Erweiterungsdatei ist nicht zu finden. Bitte prüfen Sie Ihre Verbindung zum Internet.");

    private static string error_downloading_obb => Say(
        "The expansion file could not be downloaded.", "Die Erweiterungsdatei konnte nicht heruntergeladen werden.");

    private static string Say(string english, string german) =>
        KrTextManager.GetLanguage().TwoLetterISOLanguageName == "de" ? german : english;
}
