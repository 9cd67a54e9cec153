using Kr.Persistence;

namespace Kr.UI;

// A long press on a free place fetches a company that the support team or another player has given a code.
public sealed partial class KrUIStartScreenProfileSelection
{
    private void AskForCode(KrProfileSlot slot)
    {
        if (KrAdministration.ClosedBeta || !KrProfileDownloader.IsAvailable) return;
        KrUIWindowController.AskForSupportCode(code => LoadProfileFromFTP(slot, code));
    }

    private void LoadProfileFromFTP(KrProfileSlot slot, string inputCode) =>
        KrAdministration.profilerLoader.DownloadProfile(inputCode, slot, () =>
        {
            KrProfileManager.LoadProfileData();
            if (IsOpen) RefreshScreen(immediate: false);
        });
}
