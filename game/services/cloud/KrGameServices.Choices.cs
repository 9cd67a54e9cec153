using Kr.Localization;
using Kr.Persistence;
using Kr.UI;
using Question = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData;

namespace Kr;

// Here and in the cloud are two games, and neither has come from the other. The player chooses which one has the place; both stay where
// another one is free. Else the other is set aside, in the cloud and here, before anything takes its place. Whoever closes the question has
// chosen nothing, and is asked again by the next sync.
public static partial class KrGameServices
{
    private readonly record struct Choice(KrProfileSlot Slot, CloudCompany There);

    private static readonly List<Choice> undecided = [];

    /// <summary>Until they have been answered, nothing behind them can be chosen.</summary>
    private static int openQuestions;

    /// <summary>Where the cloud holds several games in one place, each answer changes the next question: that one comes later.</summary>
    private static void AskAboutUndecided()
    {
        Choice[] choices = [.. undecided.DistinctBy(static choice => choice.Slot)];
        undecided.Clear();
        openQuestions = choices.Length;
        if (choices.Length > 0) HoldMenu();
        foreach (Choice choice in choices) Ask(choice);
    }

    private static void Ask(Choice choice)
    {
        toldStrangers.Add(choice.There.History.LastSave);
        var here = new CloudCompany(CompanyPackage.Pack(choice.Slot));
        if (here.Package is null) EndQuestion();
        else KrUIWindowController.ShowConfirmWindow(choice.There.Package is null ? AskForPatience(choice, here) : AskForOne(choice, here));
    }

    private static Question AskForPatience(Choice choice, CloudCompany here) => new(KrText.message_cloudSyncHeader.Translate(),
        KrText.cloud_unreadable.Translate(here.Profile.Names), () => Follow(choice, Keep), EndQuestion,
        KrText.cloud_replaceDamaged.Translate(), KrText.cloud_wait.Translate()) { useSecureConfirm = true };

    private static Question AskForOne(Choice choice, CloudCompany here)
    {
        CloudCompany there = choice.There;
        KrProfileSlot free = FindFreePlace();
        bool isSame = here.History.IsSameCompany(there.History);
        string text = (!here.Profile.useCloudSync ? KrText.cloud_onlyHereText : isSame ? KrText.cloud_sameText : KrText.cloud_bothText)
            .Translate() + "\n" + KrText.cloud_setAside.Translate();
        text += "\n";
        text += free != KrProfileSlot.Undefined ? KrText.cloud_bothInfo.Translate((int)free) : KrText.cloud_noFreePlace.Translate();
        return new(KrText.cloud_replaceHeader.Translate(), text, () => Follow(choice, KeepBoth), EndQuestion,
            free != KrProfileSlot.Undefined ? KrText.cloud_both.Translate() : "", KrText.cloud_later.Translate())
        {
            choices =
            [
                new(NameOf(KrText.cloud_stay, here, there), isSame ? here.Compare(there) : here.Describe(),
                    () => Follow(choice, Keep)),
                new(NameOf(KrText.cloud_take, there, here), isSame ? there.Compare(here) : there.Describe(),
                    () => Follow(choice, Take)),
            ],
        };
    }

    private static string NameOf(KrText place, CloudCompany company, CloudCompany other) =>
        company.History.Saved > other.History.Saved ? KrText.cloud_playedLast.Translate(place.Translate()) : place.Translate();

    private static KrProfileSlot FindFreePlace() => KrProfileManager.FindFree(static _ => true);

    private static void Follow(Choice choice, Action<Choice> follow)
    {
        HoldMenu();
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
        var here = new CloudCompany(CompanyPackage.Pack(choice.Slot));
        CloudSavegame game = new(choice.Slot.ToString()) { Description = here.Describe(), Saved = here.History.Saved };
        Platform.SetAside(game, here.Content, error =>
        {
            if (error.Length == 0 && !KrProfileManager.IsAnyActive) Follow(choice, TakeNow);
            else FailChoice();
        });
    }

    private static void TakeNow(Choice choice)
    {
        string arrived = SetAsideCompany.Add(choice.Slot, choice.There.Package!); // first: where there is no room for it, nothing moves
        GiveUp(choice.Slot, CompanyHistory.Read(choice.Slot)!);
        SetAsideCompany.TakeFrom(choice.Slot);
        KrProfileManager.MoveInto(choice.Slot, arrived);
        EndChoice(choice.Slot);
    }

    /// <summary>
    /// The company in the cloud gives way. It stays there until this one can take its place: for other computers, if this one is kept here
    /// only.
    /// </summary>
    private static void Keep(Choice choice)
    {
        CompanyHistory there = choice.There.History;
        if (choice.There.Package is { } other) SetAsideCompany.Add(choice.Slot, other);
        // First: where the company's files are locked, the other one isn't given up either, and the next sync asks again.
        if (CompanyHistory.Read(choice.Slot)!.IsSameCompany(there)) CompanyHistory.NoteChosen(choice.Slot, there);
        GiveUp(choice.Slot, there);
        EndChoice(choice.Slot);
    }

    /// <summary>The cloud's company keeps its place, as other computers have it there. The one here moves.</summary>
    private static void KeepBoth(Choice choice)
    {
        KrProfileSlot free = FindFreePlace();
        if (free == KrProfileSlot.Undefined)
        {
            Ask(choice); // the answer before this one has taken it
            return;
        }
        CompanyHistory here = CompanyHistory.Read(choice.Slot)!;
        string arrived = SetAsideCompany.Add(choice.Slot, choice.There.Package!);
        GiveUp(choice.Slot, here);
        TakeUp(free, here);
        KrProfileManager.MoveInto(free, KrProfileManager.GetProfilePath(choice.Slot));
        KrProfileManager.MoveInto(choice.Slot, arrived);
        EndChoice(free);
    }

    private static void EndChoice(KrProfileSlot slot)
    {
        ReloadSlots();
        TellSynced(true);
        EndQuestion();
        if (KrProfileManager.GetProfile(slot).useCloudSync) SaveCloudProfile(slot);
    }

    /// <summary>Nothing has changed, and the next sync asks again.</summary>
    private static void FailChoice()
    {
        KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader.Translate(), WhyFailed, null);
        TellSynced(false);
        EndQuestion();
    }

    private static void HoldMenu() => KrEvents.CloudSyncAllActive.Fire(null, new(inProgress: true));

    private static void EndQuestion()
    {
        openQuestions--;
        KrEvents.CloudSyncAllActive.Fire(null, new(inProgress: openQuestions > 0));
    }
}
