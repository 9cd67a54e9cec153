using Kr.Localization;
using Kr.UI;

namespace Kr.Persistence;

// A player can hand a company to the support team, which gives out the code for it.
public static partial class KrSerializableObjectManager
{
    private const string UploadFolder = "UploadedProfiles";
    private const string CodeAccepted = "Database updated";
    private const float SuccessSeconds = 2, FailureSeconds = 4;

    /// <summary>There is a support service that takes companies.</summary>
    public static bool CanUploadProfiles => ServiceSettings.IsSafe(uploadBaseUrl) && ServiceSettings.IsSafe(uploadCheckBaseUrl);

    private static string uploadBaseUrl => ServiceSettings.Get("support", "upload");

    private static string uploadCheckBaseUrl => ServiceSettings.Get("support", "check");

    /// <summary>Sends the company as it was last saved, if the service knows the code. The player hears how it ended.</summary>
    public static void UploadProfile(KrProfileSlot slot, string uploadTan)
    {
        if (!ServiceCode.IsWhole(uploadTan)) return;
        CheckUploaderTan(uploadTan, fault =>
        {
            if (fault == KrText.Undefined) Upload(slot, uploadTan);
            else KrUIWindowController.ShowMessageWindow(fault, FailureSeconds);
        });
    }

    /// <summary>Asks the service whether it waits for a company under this code.</summary>
    /// <param name="answer">Gets what is wrong, or Undefined when all is well.</param>
    public static void CheckUploaderTan(string uploadTan, Action<KrText> answer) =>
        Web.Post(uploadCheckBaseUrl, "&tan=" + uploadTan, reply =>
        {
            if (!reply.IsGood) Log.Warning("The support code could not be checked: " + reply.Error);
            answer(!reply.IsGood ? KrText.support_unreachable : reply.Text != CodeAccepted ? KrText.support_unknownCode : KrText.Undefined);
        });

    private static void Upload(KrProfileSlot slot, string uploadTan)
    {
        string file = Path.Combine(Folders.Temporary, uploadTan + ".krp");
        try
        {
            byte[] company = CompanyPackage.Pack(slot);
            if (company.Length == 0) return;
            Directory.CreateDirectory(Folders.Temporary);
            File.WriteAllBytes(file, company);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, file);
            TellUploaded(isTaken: false);
            return;
        }
        KrUploader.UploadFile(file, uploadBaseUrl, UploadFolder, TellUploaded);
    }

    private static void TellUploaded(bool isTaken)
    {
        if (isTaken) KrUIWindowController.ShowMessageWindow(KrText.tanTransactionSuccessful, SuccessSeconds);
        else KrUIWindowController.ShowMessageWindow(KrText.support_unreachable, FailureSeconds);
    }
}
