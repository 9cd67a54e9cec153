using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// A link that the player opens can bring commands, as "groundwork:open?profile=Name$Slot02".
public partial class KrAdministration
{
    /// <summary>Carries out the commands behind the last question mark. Semicolons part them; unknown ones are only logged.</summary>
    public void OnNativeMessage(string message)
    {
        Log.Info("OnNativeMessage: " + message);
        string[] parameters = message[(message.LastIndexOf('?') + 1)..].Split(';');
        for (int i = 0; i < parameters.Length; i++)
        {
            string parameter = parameters[i];
            Log.Info($"{i} Parameter: {parameter}");
            string value = parameter[(parameter.IndexOf('=') + 1)..];
            if (parameter.StartsWith("dev=", StringComparison.Ordinal) || parameter.StartsWith("devmenu=", StringComparison.Ordinal))
                Log.Info("The development mode is switched on by --development only."); // a code on a server would be everybody's
            else if (parameter.StartsWith("profile=", StringComparison.Ordinal)) OfferProfile(parameter, value);
            else if (parameter.StartsWith("androiddebug=", StringComparison.Ordinal) && bool.TryParse(value.Trim(), out bool isOn))
                NativeBridge.LogsCalls = isOn;
        }
    }

    private static void OfferProfile(string parameter, string value)
    {
        if (value.Split('$') is not [var name, var place])
        {
            Log.Info("Parameter Count not 2: " + parameter);
            return;
        }
        bool isSlot = Enum.TryParse(place, out KrProfileSlot slot) && Enum.IsDefined(slot) && slot != KrProfileSlot.Undefined;
        string server = ServiceSettings.Get("development", "profiles").TrimEnd('/');
        if (!isSlot || GameStarted || !ServiceSettings.IsSafe(server))
        {
            Log.Info("The profile is not loaded: there is no such slot, a game runs, or no server is set.");
            return;
        }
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
            if (!isLoaded || GameStarted) return;
            KrProfileManager.LoadProfileData();
            if (KrUIManager.ActiveMenu && KrUIManager.ActiveMenu!.CurrentScreen is KrUIStartScreenProfileSelection selection)
                selection.RefreshScreen(immediate: false);
        }));
    }
}
