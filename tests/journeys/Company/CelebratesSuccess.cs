/*
 * Plays one company through its successes in a single sitting and photographs each window on the
 * way. The steps share one profile and depend on their order: the mission with its results comes
 * after three levels have been celebrated, because it expects exactly three skill points to spend.
 * Each step waits until its own windows have gone, so that the next one starts on a clear screen.
 * The numbers in the pictures' names do not follow the order of play, as 9-result is taken before
 * 6-rating.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A company finds a place, finishes a mission, reaches a level and keeps a picture of it: every window that tells of success.
/// </summary>
public sealed class CelebratesSuccess : Journey
{
    /// <summary>
    /// What callbacks have reported. The step banner adds a word when it has gone, and the wait for
    /// it takes the word out again.
    /// </summary>
    private readonly List<string> heard = [];

    protected override (int Width, int Height)? OtherSize => (1280, 800);

    private static KrProfile Profile => KrProfileManager.ActiveProfile;

    protected override void Play()
    {
        TakeTheSeat();
        Pass(2);
        SeeBanners();
        SeeLevels();
        SeeResult();
        Rate();
        KeepPicture();
    }

    private void SeeBanners()
    {
        KrUIAccomplishmentWindow banner = KrUIWindowController.Instance.accomplishmentWindow;
        // A banner left over from the start of the game would otherwise be photographed in place
        // of the one asked for next.
        Until(() => !banner.IsOpen, "the first banners have gone");
        KrUIWindowController.ShowAccomplishmentWindow(KrLocationManager.Instance.staticLocations.Values.First());
        Pass(1);
        See("1-place");
        Until(() => !banner.IsOpen, "the banner goes by itself", 4);
        // No window is called here: raising the counter far enough has to bring up the banner by
        // itself.
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistance, 10_000);
        Pass(2.2f);
        See("2-achievement");
        Until(() => !banner.IsOpen, "the achievement goes by itself", 5);
        KrUIWindowController.ShowAccomplishmentWindow(KrMissionOperation.FinishSubmission, 12_500, () => heard.Add("step"));
        Pass(1);
        See("3-step");
        // Remove gives false until the callback has added the word, so this one call both waits
        // for it and empties the list again.
        Until(() => heard.Remove("step"), "the mission hears that the banner has gone", 5);
    }

    private void SeeLevels()
    {
        // One grant of experience has to yield three levels. Their windows come one after the
        // other, so each must be closed with Return before the next can be awaited.
        Profile.AdjustPlayerExperience(1400);
        for (int level = 1; level <= 3; level++)
        {
            Until(() => KrUIWindowController.Instance.levelUpWindow.IsOpen, $"level {level} is celebrated", 8);
            Pass(0.9f);
            See($"4-level-{level}");
            Tap(KeyCode.Return);
            Until(() => !KrUIWindowController.Instance.levelUpWindow.IsOpen, "the window has gone", 2);
        }
        // Called up directly with its number, so the company's own experience is left as it is.
        KrUIWindowController.ShowLevelUpWindow(12, paragonLevelUp: true);
        Pass(1);
        See("5-paragon");
        Tap(KeyCode.Escape);
        Pass(0.5f);
        Check(!KrAdministration.WindowActive, "the paragon window has gone");
    }

    /// <summary>A good name brings the company a little more for each mission.</summary>
    private void SeeResult()
    {
        // Learn returns false as soon as nothing more can be learned, which ends the loop below.
        // The check after it then tells how many points there were.
        KrSkillBranch goodName = KrSkillSystem.AllSkillBranches.Find(static branch => branch.SkillBranchID == SkillBranchID.MoneyXP)!;
        while (KrSkillSystem.Learn(goodName)) Step();
        Check(goodName.Level == 3, "three points are spent");
        Check(KrMissionManager.StartMission("Test_Yard_01"), "the mission is accepted");
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun");
        DriveThere();
        // The drive leaves the mission at its second and last step, so skipping that one finishes
        // the mission.
        KrMissionManager.CurrentMission!.SkipCurrentSubmission();
        KrUIMissionEndingWindow window = KrUIWindowController.Instance.missionEndingWindow;
        Until(() => window.IsOpen, "the results are shown", 20);
        // Read while the sheet is open and before the pause, so that the difference below is what
        // was paid in between. With 1000 before and 1050 after the pause the bonus is 50, and once
        // the sheet is closed the company must still have 1050, not 1100.
        int money = Profile.PlayerMoney;
        Pass(1);
        See("9-result");
        App.SetPaused(true); // whoever ends the game here finds the bonus in the saved company
        App.SetPaused(false);
        int bonus = Profile.PlayerMoney - money;
        Check(bonus > 0, $"the bonus has been paid: {bonus}");
        Tap(KeyCode.Return);
        Tap(KeyCode.Return);
        Until(() => !window.IsOpen, "the sheet has gone", 2);
        Check(Profile.PlayerMoney == money + bonus, "it is not paid twice");
    }

    /// <summary>Plays the first of the mission's two steps. The truck is put into each gate, as if it had been driven there.</summary>
    private void DriveThere()
    {
        KrMission mission = KrMissionManager.CurrentMission!;
        SitIn(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        for (int gate = 0; gate < 2; gate++)
        {
            // Single below throws unless exactly one gate stands. The three seconds at the end of
            // each round let the game notice the truck and change the gate; without them the
            // second round could find the first gate again.
            Until(() => KrLocationManager.Instance.customLocations.Count == 1, "the gate stands");
            Vector3 place = KrLocationManager.Instance.customLocations.Values.Single().center + Vector3.UnitY * 0.1f;
            KrMachineManager.CurrentMachine!.SetObject(place, Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
            Pass(3);
        }
        Until(() => mission.CurrentSubmissionIndex == 1, "the second step has begun", 20);
        Pass(1);
    }

    private void Rate()
    {
        // The window gets a mission made just for it, with no more than an id, so no mission has
        // to be played for the rating.
        KrMission mission = new SceneObject("Rated mission").Add<KrMission>(static made => made.metaData = new() { missionID = "Yard" });
        KrUIWindowController.ShowMissionRatingWindow(mission, KrAnalytics.CompletionStatus.Complete);
        Pass(0.5f);
        KrUIRatingWindow window = KrUIWindowController.Instance.ratingWindow;
        Check(!window.sheet.buttonAccept.HasFunctionality, "nothing can be sent before a rating is given");
        for (int i = 0; i < 7; i++) Click(Middle(window.buttonIncrease));
        Pass(0.2f);
        See("6-rating");
        Click(Middle(window.sheet.buttonAccept));
        Pass(0.5f);
        Check(!KrAdministration.WindowActive, "the rating is sent");
    }

    private void KeepPicture()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // The subfolder does not exist yet. The game has to create it, or listing its files below
        // throws.
        KrFacebookUtils.PicturesFolder = Path.Combine(folder, "Groundwork");
        Tap(KeyCode.F12);
        KrUIShareWindow window = KrUIWindowController.Instance.shareWindow;
        Until(() => window.IsOpen, "the picture is shown", 2);
        // The click gives the text field the focus; without it the typed words would not reach the
        // description.
        Click(Middle(window.descriptionText));
        Type("My first hole");
        Pass(0.3f);
        See("7-picture");
        Click(Middle(window.sheet.buttonAccept));
        Pass(1);
        See("8-kept");
        string[] kept = Directory.GetFiles(KrFacebookUtils.PicturesFolder);
        // The folder was new, so the two files can only come from this picture.
        Check(kept.Length == 2, $"picture and description are kept: {string.Join(", ", kept)}");
        Directory.Delete(folder, recursive: true);
    }
}
