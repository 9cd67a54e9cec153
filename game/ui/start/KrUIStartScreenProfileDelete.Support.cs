using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

// The support team can be given the company, if it has sent a code.
public sealed partial class KrUIStartScreenProfileDelete
{
    private KrUIButton buttonUpload = null!;

    private static void OnOpenUploadTAN()
    {
        KrProfileSlot slot = KrProfileManager.ActiveSlot;
        KrUIWindowController.ShowInputConfirmWindow(KrText.enterTANConfirmHeader.Translate(), KrText.enterTANConfirmText.Translate(),
            () => KrSerializableObjectManager.UploadProfile(slot, KrUIWindowController.InputConfirmWindowInputValue()), null);
    }
}
