using Kr.Localization;
using Kr.Persistence;
using Question = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;

namespace Kr.UI;

// A free place can take a company back that has given way to another one.
public sealed partial class KrUIStartScreenProfileSelection
{
    /// <summary>As many as a question has room for. Older ones are offered when one of these has come back.</summary>
    private const int MostOffered = 4;

    /// <summary>False when there is nothing to offer.</summary>
    private bool OffersSetAside(KrProfileSlot slot)
    {
        if (!KrProfileManager.IsFree(slot)) return false;
        List<SetAsideCompany> companies = SetAsideCompany.FindAll(MostOffered);
        if (companies.Count == 0) return false;
        KrUIWindowController.ShowConfirmWindow(new Question(KrText.startScreen_newCompany.Translate(),
            KrText.startScreen_setAsideText.Translate(), () => OpenPlace(slot), null, KrText.startScreen_newCompany.Translate(),
            KrText.cancel.Translate())
        {
            choices = [.. companies.Select(company => new Question.Choice(KrText.startScreen_bringBack.Translate(),
                CloudCompany.Describe(company.Profile, company.History), () => BringBack(company, slot)))],
        });
        return true;
    }

    private void BringBack(SetAsideCompany company, KrProfileSlot slot)
    {
        try
        {
            company.BringBack(slot);
            if (company.Profile.useCloudSync) KrGameServices.SaveCloudProfile(slot);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, company.Folder);
            KrUIWindowController.ShowMessageWindow(KrText.message_RestoreProfileFailed, 2);
        }
        RefreshImmediate();
    }
}
