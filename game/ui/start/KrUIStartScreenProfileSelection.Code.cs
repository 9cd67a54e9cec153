using Kr.Persistence;

namespace Kr.UI;

// A long press on a free place fetches a company that the support team or another player has given a code.
public sealed partial class KrUIStartScreenProfileSelection
{
    private void AskForCode(KrProfileSlot slot)
    {
        if (KrAdministration.ClosedBeta) return;
        if (KrProfileDownloader.IsAvailable) KrUIWindowController.AskForSupportCode(code => LoadProfileFromFTP(slot, code));
        else LoadProfile(slot); // nobody gives out codes: it is a click that took long
    }

    private void LoadProfileFromFTP(KrProfileSlot slot, string inputCode) =>
        KrAdministration.profilerLoader.DownloadProfile(inputCode, slot, () =>
        {
            KrProfileManager.LoadProfileData();
            if (IsOpen) RefreshScreen(immediate: false);
        });
}
