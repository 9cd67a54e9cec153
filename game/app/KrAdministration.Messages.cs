/*
 * Takes the commands out of a link and carries them out one by one. OnNativeMessage splits the
 * text, logs it with the codes hidden and hands each value to the method for its command. Codes
 * and profiles are fetched by service routines, so their effect comes later, in a callback, when
 * the state of the game may have changed. A downloaded profile goes into a slot only while no game
 * runs, and a used slot needs the player's consent first.
 */
using System.Text.RegularExpressions;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// The link that the program was started with can bring commands, as "groundwork:open?profile=Name$Slot02".
public partial class KrAdministration
{
    /// <summary>
    /// Stops at the semicolon, so the other commands stay readable: "dev=abc;profile=N$Slot02" is
    /// logged as "dev=…;profile=N$Slot02".
    /// </summary>
    [GeneratedRegex("(dev|devmenu)=[^;]*")]
    private static partial Regex Code { get; }

    /// <summary>Logs are sent to others.</summary>
    private static string HideCodes(string message) => Code.Replace(message, "$1=…");

    /// <summary>Carries out the commands behind the last question mark. Semicolons part them; unknown ones are only logged.</summary>
    public void OnNativeMessage(string message)
    {
        Log.Info("OnNativeMessage: " + HideCodes(message));
        // Without a question mark LastIndexOf gives -1, the cut begins at 0 and the whole message
        // is read as commands.
        string[] parameters = message[(message.LastIndexOf('?') + 1)..].Split(';');
        for (int i = 0; i < parameters.Length; i++)
        {
            string parameter = parameters[i];
            Log.Info($"{i} Parameter: {HideCodes(parameter)}");
            // Cuts at the first equals sign, so a value may hold more of them:
            // "profile=A=B$Slot02" gives "A=B$Slot02".
            string value = parameter[(parameter.IndexOf('=') + 1)..];
            if (parameter.StartsWith("dev=", StringComparison.Ordinal)) AskForDevelopment(value, showsLabels: true);
            else if (parameter.StartsWith("devmenu=", StringComparison.Ordinal)) AskForDevelopment(value, showsLabels: false);
            else if (parameter.StartsWith("profile=", StringComparison.Ordinal)) OfferProfile(parameter, value);
            else if (parameter.StartsWith("androiddebug=", StringComparison.Ordinal) && bool.TryParse(value.Trim(), out bool isOn))
                NativeBridge.LogsCalls = isOn;
        }
    }

    /// <summary>A code that the makers' server confirms does the same as --development, also in the hands of testers.</summary>
    private static void AskForDevelopment(string code, bool showsLabels)
    {
        string server = ServiceSettings.Get("development", "codes").TrimEnd('/');
        if (code.Length == 0 || server.Length == 0 || DevelopmentBuild)
        {
            Log.Info("The development mode stays as it is: there is no code, no server is set, or it is on.");
            return;
        }
        ServiceRoutines.Start(GetStringFromServer(server + "/dv3/get_dev_code.php", answer =>
        {
            if (answer == code) BecomeDevelopmentBuild(showsLabels);
            else Log.Info("The code was not accepted.");
        }));
    }

    /// <summary>
    /// The link may come before there is a user interface; the mode is then switched on without its
    /// debug settings being shown.
    /// </summary>
    private static void BecomeDevelopmentBuild(bool showsLabels)
    {
        DevelopmentBuild = true;
        if (KrUIManager.Instance) KrUIManager.Instance.EnableDebugSettings(debug: true, showsLabels);
    }

    private static void OfferProfile(string parameter, string value)
    {
        // Exactly two pieces are accepted, so a name that itself holds a dollar sign is refused.
        if (value.Split('$') is not [var name, var place])
        {
            Log.Info("Parameter Count not 2: " + parameter);
            return;
        }
        // TryParse also takes any number that fits, such as "99", so IsDefined has to turn away
        // those without a slot.
        bool isSlot = Enum.TryParse(place, out KrProfileSlot slot) && Enum.IsDefined(slot) && slot != KrProfileSlot.Undefined;
        string server = ServiceSettings.Get("development", "profiles").TrimEnd('/');
        if (!isSlot || GameStarted || !ServiceSettings.IsSafe(server))
        {
            Log.Info("The profile is not loaded: there is no such slot, a game runs, or no server is set.");
            return;
        }
        // Escaping keeps the name a single piece of the path: "A/B" becomes "A%2FB".
        string address = $"{server}/profiles/{Uri.EscapeDataString(name)}";
        if (KrProfileManager.GetProfile(slot).newProfile) LoadProfile(address, slot);
        else
            KrUIWindowController.ShowConfirmWindow(KrText.cloud_replaceHeader.Translate(),
                KrText.profiles_replace.Translate(KrProfileManager.GetProfile(slot).companyName), () => LoadProfile(address, slot), null,
                KrText.cloud_replace.Translate(), KrText.cloud_keep.Translate());
    }

    private static void LoadProfile(string address, KrProfileSlot slot)
    {
        var downloader = new KrProfileDownloader("", null);
        ServiceRoutines.Start(downloader.DownloadFromCustomLocation(address, slot, static isLoaded =>
        {
            // Asked again, as the player may have started a game while the download ran.
            if (!isLoaded || GameStarted) return;
            KrProfileManager.LoadProfileData();
            if (KrUIManager.ActiveMenu && KrUIManager.ActiveMenu!.CurrentScreen is KrUIStartScreenProfileSelection selection)
                selection.RefreshScreen(immediate: false);
        }));
    }
}
