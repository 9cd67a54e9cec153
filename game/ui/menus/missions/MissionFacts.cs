using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>What the pages say of a mission.</summary>
internal static class MissionFacts
{
    private const string DescriptionEnding = "_d";

    /// <summary>A lesson has its own name, whichever machine it is taken with.</summary>
    public static string NameOf(KrMissionMetaData mission) =>
        mission.missionType == KrMissionType.Tutorial ? KrTextManager.GetTranslation(mission.missionID) : mission.Header;

    /// <summary>The same lesson with each of the player's machines that it explains.</summary>
    public static List<KrMissionMetaData> FindSiblings(KrMissionMetaData lesson) => lesson.selectedMachine == KrMachine.MachineID.Undefined
        ? [] : KrMissionManager.Instance.missionMetaData.FindAll(offer => offer.missionID == lesson.missionID);

    /// <summary>Each lesson once: with the machine in which the player sits, or else with the first.</summary>
    public static IEnumerable<KrMissionMetaData> WithoutSiblings(IEnumerable<KrMissionMetaData> offers) => offers
        .GroupBy(static offer => offer.missionType == KrMissionType.Tutorial ? (object)offer.missionID : offer)
        .Select(static same => same.FirstOrDefault(IsForDrivenMachine) ?? same.First());

    /// <summary>Lessons about machines that the company hasn't got: each once, with the dealer's first machine for it.</summary>
    public static IEnumerable<KrMissionMetaData> FindLaterLessons() =>
        from lesson in KrMissionManager.Instance.allMissionMetaDatas
        where lesson is { IsLesson: true, isHidden: false } && !IsOffered(lesson) && MachineOf(lesson) is { IsForSale: true }
        orderby MachineOf(lesson)!.UnlockLevel, MachineOf(lesson)!.price
        group lesson by lesson.missionID into same
        select same.First();

    /// <summary>With any machine.</summary>
    public static bool IsOffered(KrMissionMetaData mission) =>
        KrMissionManager.Instance.missionMetaData.Exists(offer => offer.missionID == mission.missionID);

    /// <summary>The one that a lesson explains; null when it is about none.</summary>
    private static KrMachine.MachineData? MachineOf(KrMissionMetaData lesson)
    {
        KrMachine.MachineID machine = lesson.tutorialMachine == KrMachine.MachineID.Undefined
            ? lesson.selectedMachine : lesson.tutorialMachine;
        return machine == KrMachine.MachineID.Undefined ? null : KrMachineManager.Instance.GetMachineData(machine);
    }

    /// <summary>How many missions on offer the player hasn't seen yet.</summary>
    public static int CountNew() => FindNew().Count();

    public static bool HasNewLesson() => FindNew().Any(static offer => offer.missionType == KrMissionType.Tutorial);

    private static IEnumerable<KrMissionMetaData> FindNew() => !KrMissionManager.Instance ? []
        : WithoutSiblings(KrMissionManager.Instance.missionMetaData)
            .Where(static offer => !KrProfileManager.ActiveProfile.Data.PlayerStats.MissionIsSeen(offer.missionID));

    /// <summary>It explains the machine in which the player sits.</summary>
    public static bool IsForDrivenMachine(KrMissionMetaData lesson) => KrMachineManager.CurrentMachineData is { } driven
        && (lesson.selectedMachine == driven.machineID || lesson.tutorialMachine == driven.machineID);

    public static KrConstructionSite? SiteOf(KrMissionMetaData mission)
    {
        string id = mission.useDefinedSite ? mission.definedSite : mission.constructionSiteID;
        return id.Length > 0 ? KrConstructionSiteManager.GetSite(id, includeLockedSites: true) : null;
    }

    /// <summary>The mission's own text, or what its steps are called.</summary>
    /// <param name="mostSteps">Where there is no room for all of them.</param>
    public static string Describe(KrMissionMetaData mission, int mostSteps = int.MaxValue)
    {
        string id = mission.missionID + DescriptionEnding;
        if (KrTextManager.HasTranslation(id)) return KrTextManager.GetTranslation(id);
        IEnumerable<string> steps = mission.submissions.Take(mostSteps).Select(static step => step.Header);
        return string.Join(" · ", mostSteps < mission.submissions.Count ? steps.Append("…") : steps);
    }

    /// <summary>What it brings to this company, with the bonus for what the player has learned.</summary>
    public static int PayOf(KrMissionMetaData mission) => WithBonus(mission.GetProfitLeft(), MoneyFactor);

    /// <summary>What remains of that when the material is paid.</summary>
    public static int LeftOf(KrMissionMetaData mission) => PayOf(mission) - KrMoney.Round(MissionNeeds.MaterialCostOf(mission));

    /// <summary>What is paid when the step is done. The bonus for skills comes with the mission's result.</summary>
    public static int PayOf(KrSubmissionMetaData step) => step.missionMetaData!.GetProfitLeft(step);

    /// <summary>What a step of the running mission brings in the end: of one that is over or skipped, only what was done.</summary>
    public static int PayOf(KrSubmission step) => step.IsOver ? step.GetCurrentProfit() : PayOf(step.metaData);

    /// <summary>What the player's skills add at the end of a mission that he does himself.</summary>
    public static int SkillBonusOf(KrMissionMetaData mission) => BonusFor(mission.GetProfitLeft(), MoneyFactor);

    public static int SkillBonusOf(KrMission mission) =>
        BonusFor(mission.submissions.Sum(static step => step.IsOver ? step.GetOwnProfit() : PayOf(step.metaData)), MoneyFactor);

    public static int ExperienceOf(KrMissionMetaData mission) =>
        WithBonus(mission.GetExperienceLeft(), KrSkillSystem.SkillProperties.GetXPBonus());

    /// <summary>
    /// An offer that lacks just such a machine, and what it leaves: the one that lacks the least else, and then the best. Empty when there
    /// is none.
    /// </summary>
    public static string TellUseOf(KrMachine.MachineData machine)
    {
        if (!KrMissionManager.Instance) return "";
        KrMissionMetaData? use = (from offer in KrMissionManager.Instance.missionMetaData
            let lacked = KrMachineNeed.Of(offer).FindAll(static need => need.Own is null)
            where lacked.Exists(need => need.WouldDo(machine))
            orderby lacked.Count(need => !need.WouldDo(machine)), LeftOf(offer) descending
            select offer).FirstOrDefault();
        return use is null ? "" : TellGainOf(use);
    }

    /// <summary>What the company has of it in the end: sums are written without a sign, so a loss is nothing.</summary>
    public static string TellGainOf(KrMissionMetaData mission) =>
        KrText.fleet_neededFor.Translate(NameOf(mission), MoneyText.Plain(Math.Max(0, LeftOf(mission))));

    /// <summary>What the running mission has brought up to now.</summary>
    public static int EarnedOf(KrMission mission) => mission.submissions.Sum(static step => step.GetCurrentProfit());

    private static float MoneyFactor => KrSkillSystem.SkillProperties.GetMoneyBonus();

    private static int WithBonus(int amount, float factor) => amount + BonusFor(amount, factor);

    /// <summary>Rounded by itself, as when it is paid.</summary>
    private static int BonusFor(int amount, float factor) => KrMoney.Round(amount * (factor - 1));

    /// <summary>Says that no other mission can begin while one runs or is on its way. Null when none does.</summary>
    public static string? OtherMission() => KrMissionManager.IsMissionTaken ? KrText.missions_oneAtATime.Translate() : null;

    /// <summary>Why the mission can't be accepted now, in a few words. Null when it can be.</summary>
    public static string? ReasonWhyNot(KrMissionRequirements needs)
    {
        if (needs.neededPlayerLevel > 0) return KrText.missions_fromLevel.Translate(needs.neededPlayerLevel);
        if (needs.neededEvoStage != KrEVOStage.None)
            return KrText.missions_needsRegion.Translate(KrTextManager.GetTranslation(needs.neededEvoStage));
        if (needs.neededMoneyForMission > 0) return KrText.missions_needsMoney.Translate(MoneyText.Plain(needs.neededMoneyForMission));
        if (needs.machinesToPurchase > 0) return KrText.missions_needsMachines.Translate(needs.machinesToPurchase);
        if (needs.playAbleOnlyOnceAlreadyPlayed) return KrText.missions_onlyOnce.Translate();
        if (needs.missionToUnlock.Length > 0) return KrText.missions_first.Translate(KrTextManager.GetTranslation(needs.missionToUnlock));
        return needs.isLocked || needs.currentEvoStage != KrEVOStage.None ? KrText.missions_locked.Translate() : null;
    }

    /// <summary>The company's menu is open. On whichever page, he has plans of his own.</summary>
    public static bool IsPlayerChoosing => KrUIManager.ActiveMenu is KrUICompanyMenu menu && menu;

    /// <summary>Asks whether the mission that would follow by itself may begin. Left for later, it stays among the offers.</summary>
    public static void AskToFollow(string missionID, Action begin) => KrUIWindowController.ShowConfirmWindow(
        KrTextManager.GetTranslation(missionID), KrText.startContractConfirmText.Translate(), begin, () =>
        {
            KrProfileManager.ActiveProfile.PutOffMission(missionID);
            KrUIHUDController.TellWayToMissions();
        }, KrText.missions_accept.Translate(), KrText.LaterButton.Translate());

    /// <summary>Tells the player what the mission needs and starts it, if the player wants that.</summary>
    public static void AskToStart(KrMissionMetaData mission)
    {
        string? reason = KrMissionManager.IsMissionTaken ? KrText.oneMissionOnly.Translate() : ReasonWhyNot(mission.MissionRequirements);
        if (reason is not null)
        {
            Refuse(mission, reason);
            return;
        }
        KrUIWindowController.ShowConfirmWindow(NameOf(mission), mission.GetMissionAcceptMessage(), () =>
        {
            KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
            KrMissionManager.StartAccepted(mission.missionID, started => started.selectedMachine = mission.selectedMachine);
        }, null, KrText.missions_accept.Translate(), KrText.cancel.Translate());
    }

    /// <summary>At the dealer's, whoever has no such machine tries one out: that is the same lesson.</summary>
    public static void AskToTry(KrMissionMetaData lesson) => Refuse(KrText.lessons_tryAtDealer.Translate(), MachineOf(lesson));

    /// <summary>Where only a machine is missing that the dealer has, the way to him is offered.</summary>
    private static void Refuse(KrMissionMetaData mission, string reason)
    {
        KrMachine.MachineData? offer = !KrMissionManager.IsMissionTaken && mission.MissionRequirements.machinesToPurchase > 0
            ? KrMachineNeed.Of(mission).Where(static need => need.Own is null).Select(static need => need.FindForSale())
                .FirstOrDefault(static machine => machine is not null)
            : null;
        Refuse(reason, offer);
    }

    private static void Refuse(string reason, KrMachine.MachineData? offer)
    {
        bool isDealerKnown = KrLocationManager.Instance.FindKnown(KrLocationType.VehicleTrader) is not null;
        if (offer is null || !isDealerKnown)
            KrUIWindowController.ShowConfirmWindow(KrText.missions_notNow.Translate(), reason, null);
        else
            KrUIWindowController.ShowConfirmWindow(KrText.missions_notNow.Translate(), reason,
                () => KrUIManager.VisitTrader(KrLocationType.VehicleTrader, offer), null,
                KrText.VehicleDealer_Open.Translate(), KrText.cancel.Translate());
    }
}
