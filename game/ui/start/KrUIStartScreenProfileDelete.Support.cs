using Kr.Persistence;

namespace Kr.UI;

// The support team can be given the company, if it has sent a code.
public sealed partial class KrUIStartScreenProfileDelete
{
    private KrUIButton buttonUpload = null!;

    private static void OnOpenUploadTAN()
    {
        KrProfileSlot slot = KrProfileManager.ActiveSlot;
        KrUIWindowController.AskForSupportCode(code => KrSerializableObjectManager.UploadProfile(slot, code));
    }
}
