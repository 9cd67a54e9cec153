using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// Here and in the cloud are two games, and neither has come from the other. The player chooses which one stays. The other is set aside in
// the cloud and becomes a backup here, before anything takes its place.
public static partial class KrGameServices
{
    private readonly record struct Choice(KrProfileSlot Slot, CloudCompany There);

    private static readonly List<Choice> undecided = [];

    /// <summary>Where the cloud holds several games in one place, each answer changes the next question: that one comes later.</summary>
    private static void AskAboutUndecided()
    {
        foreach (Choice choice in undecided.DistinctBy(static choice => choice.Slot)) Ask(choice);
        undecided.Clear();
    }

    private static void Ask(Choice choice)
    {
        KrProfile local = KrProfileManager.GetProfile(choice.Slot);
        if (CompanyHistory.Read(choice.Slot) is not { } history) return;
        string here = CloudCompany.Describe(local, history);
        if (!choice.There.IsWhole)
            Ask(KrText.message_cloudSyncHeader, KrText.cloud_unreadable.Translate(local.companyName), KrText.cloud_replaceDamaged,
                KrText.cloud_wait, Keep, null);
        else if (!local.useCloudSync) AskForOne(KrText.cloud_onlyHereText, null);
        else AskForOne(KrText.cloud_bothText, Keep);

        void AskForOne(KrText question, Action<Choice>? keep) => Ask(KrText.cloud_replaceHeader,
            question.Translate(here, choice.There.Describe()), KrText.cloud_take, KrText.cloud_stay, Take, keep);

        void Ask(KrText header, string question, KrText textAccept, KrText textCancel, Action<Choice> accept, Action<Choice>? cancel) =>
            KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(header.Translate(), question,
                () => Follow(choice, accept), cancel is null ? null : () => Follow(choice, cancel), textAccept.Translate(),
                textCancel.Translate()) { useSecureConfirm = true });
    }

    private static void Follow(Choice choice, Action<Choice> follow)
    {
        try
        {
            if (!KrAdministration.GameStarted) follow(choice);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, choice.Slot);
            FailChoice();
        }
    }

    /// <summary>The company here gives way, as soon as the cloud has it too.</summary>
    private static void Take(Choice choice)
    {
        KrProfile local = KrProfileManager.GetProfile(choice.Slot);
        CompanyHistory history = CompanyHistory.Read(choice.Slot)!;
        CloudSavegame game = new(choice.Slot.ToString()) { Description = CloudCompany.Describe(local, history), Saved = history.Saved };
        Platform.SetAside(game, CompanyPackage.Pack(choice.Slot), error =>
        {
            if (error.Length == 0 && !KrProfileManager.IsAnyActive) Follow(choice, TakeNow);
            else FailChoice();
        });
    }

    private static void TakeNow(Choice choice)
    {
        GiveUp(choice.Slot, CompanyHistory.Read(choice.Slot)!);
        KrSerializableObjectManager.CreateProfileFromBytes(choice.There.Content, choice.Slot);
        EndChoice(choice.Slot);
    }

    /// <summary>The company in the cloud gives way. It stays there until this one can take its place.</summary>
    private static void Keep(Choice choice)
    {
        KrSerializableObjectManager.KeepAsBackup(choice.Slot, choice.There.Content);
        GiveUp(choice.Slot, choice.There.History);
        EndChoice(choice.Slot);
    }

    private static void EndChoice(KrProfileSlot slot)
    {
        ReloadSlots();
        TellSynced(true);
        SaveCloudProfile(slot);
    }

    /// <summary>Nothing has changed, and the next sync asks again.</summary>
    private static void FailChoice()
    {
        KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader.Translate(), WhyFailed, null);
        TellSynced(false);
    }
}
