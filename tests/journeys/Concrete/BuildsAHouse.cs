/*
 * Carries one residential contract from an empty mixer to the finished house. Play borrows the
 * mixer and hands it and its drum through the steps: FillTheDrum loads and pays at the pit,
 * BeginTheContract skips ahead to the slab, Pour empties the drum into the form, and Finish skips
 * the remaining work and checks the accomplishment. The order matters, because Pour uses up what
 * FillTheDrum loaded and Finish expects the slab to be done. Task is the common signal: it is
 * there while concrete is asked for and null afterwards.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A contract in the open world whose slab the player pours: the mixer is filled at the pit, backed up to the boards and emptied there.
/// </summary>
public sealed class BuildsAHouse : Journey
{
    private const KrMachine.MachineID Truck = KrMachine.MachineID.Ostrin_T66_Mixer_8x6;
    private const string Contract = "EVOI_Residential_25x25_01";

    /// <summary>Metres from the site's middle: where the chute ends at first, in the middle of the slab's near half.</summary>
    private static readonly Vector3 overTheSlab = new(-0.6f, 0, -0.8f);

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static Layout World => Layout.Shared;

    private static int Money => KrProfileManager.ActiveProfile.PlayerMoney;

    /// <summary>
    /// Null while no contract runs, despite the "!". Task and the end of Finish therefore ask
    /// KrMissionManager.CurrentMission instead.
    /// </summary>
    private static KrMission Mission => KrMissionManager.CurrentMission!;

    private static KrConditionConcrete? Task
    {
        // Looked up afresh at each call. It gives null without a contract, without an active part,
        // or when that part has no concrete condition, so loops can use it as their end.
        get
        {
            KrSubmission? part = KrMissionManager.CurrentMission ? Mission.ActiveSubmission : null;
            return part ? part.ActiveConditions.OfType<KrConditionConcrete>().FirstOrDefault() : null;
        }
    }

    protected override void Play()
    {
        AwaitCompanies();
        KrMissionManager.Instance.autoStartMission = true; // nothing else than this journey shall begin
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        Check(KrMachineManager.Instance.GetTemporaryVehicle(Truck, "HomebaseEVO1", skipMaxMachineCountCheck: true), "a mixer is lent");
        Pass(1);
        KrMachine mixer = SitIn(Truck);
        KrConcreteGathererComponent drum = mixer.GetInChildren<KrConcreteGathererComponent>()!;
        FillTheDrum(mixer, drum);
        BeginTheContract();
        Pour(mixer, drum);
        Finish();
    }

    private void FillTheDrum(KrMachine mixer, KrConcreteGathererComponent drum)
    {
        Chute concrete = AllPlaces.Get("GravelPlantEVO1").Chutes.First(static chute => chute.Label == "CONCRETE");
        Parcel pit = World["GravelPlantEVO1"];
        // The mouth is given in the pit's own coordinates. The mixer starts 20 m short of it and a
        // little above the ground, facing inwards, and GoBelow drives the rest.
        mixer.SetObject(pit.At(concrete.Mouth.X, concrete.Mouth.Z - 20).At(pit.Level + 0.2f), Turn.Look(pit.Inwards.At(0)),
            SetObjectParams.None, ResetObjectType.SetPosition);
        Pass(4);
        DismissWindows();
        var driver = new MixerDriver(mixer, Step);
        Vector3 mouth = pit.At(concrete.Mouth.X, concrete.Mouth.Z).At(pit.Level);
        // Inwards is a direction on the ground, and X comes first so that the angle counts from
        // the second axis: (0, 1) gives 0 degrees and (1, 0) gives 90.
        float heading = float.RadiansToDegrees(MathF.Atan2(pit.Inwards.X, pit.Inwards.Y));
        driver.GoBelow(mouth, heading);
        Check(KrGravelPlantUnloader.ActiveUnloader, "the mixer stands below the chute");
        // Read before Space starts the filling, because the price is measured as the drop from
        // here.
        int before = Money;
        Tap(KeyCode.Space);
        Pass(2);
        Picture("1 filled at the pit");
        Until(() => drum.FillState > 0.999f, "the drum is full", 60);
        Until(() => Money < before, "the load is charged", 8);
        Console.WriteLine($"{drum.CurrentFillAmount:0.00} m³ cost {before - Money}");
        // The load costs 500 per cubic metre: 8 m³ should take 4,000, give or take 5.
        CheckNear((float)drum.CurrentFillAmount * 500, before - Money, 5, "money for the concrete");
    }

    private void BeginTheContract()
    {
        ReachLevel(3);
        Check(KrMissionManager.StartMission(Contract), "the contract is accepted");
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the contract has begun", 30);
        Pass(2);
        DismissWindows();
        Mission.SkipCurrentSubmission();
        // Windows may stand between the skipped part and the slab, so they are closed up to 20
        // times until Task appears.
        for (int i = 0; i < 20 && !Task; i++) DismissWindows();
        Check(Task, "the slab can be poured");
        Pass(2);
        Picture("2 told the way");
    }

    private void Pour(KrMachine mixer, KrConcreteGathererComponent drum)
    {
        SitIn(Truck);
        Transform site = Mission.Transform;
        Quaternion away = site.Rotation;
        float heading = site.Euler.Y + 180; // the cab looks at the street
        // The place is in the site's coordinates, 11 m out on its negative Z side. Rotation and
        // heading both add half a turn to the site's, so a site at 90 degrees has the truck at
        // 270.
        mixer.SetObject(site.ToWorldPoint(new(0.4f, 0.3f, -11)), away * Turn.Euler(0, 180, 0), SetObjectParams.None,
            ResetObjectType.SetPosition);
        Pass(2);
        DismissWindows();
        var driver = new MixerDriver(mixer, Step);
        Check(driver.BackUpTo(site.ToWorldPoint(overTheSlab), heading), "the truck backs up to the boards");
        See("2 at the boards");
        KrConcretePouringComponent outlet = mixer.GetInChildren<KrConcretePouringComponent>()!;
        double before = drum.CurrentFillAmount;
        ChooseByKeys(KrText.toggleConcretePouring);
        Check(outlet.IsPouring, "it pours");
        ChooseByKeys(KrText.toggleChuteExtension);
        Pass(4);
        See("3 pours");
        float last = 0;
        for (int i = 0; i < 40 && Task; i++)
        {
            // Read while the condition still exists. Once the form is full Task is null, and the
            // message below needs the last known state.
            last = Task!.Forms[0].State;
            // Sweeps through -50, -25, 0, 25 and 50 degrees and starts over, to spread the
            // concrete across the slab.
            driver.SwingChute(i % 5 * 25 - 50, 4);
            Pass(1);
            Console.WriteLine($"{i}: form {last:0.00}, drum {drum.CurrentFillAmount:0.00} m³");
        }
        Check(!Task, $"the slab is poured, not {last:0.00}");
        Check(before - drum.CurrentFillAmount < 7.1, "one load is enough");
        Pass(1);
        Picture("4 set");
    }

    private void Finish()
    {
        // Progress and the site's position are kept now, since the contract, and Mission with it,
        // is gone by the time they are needed.
        float done = Progress;
        Vector3 site = Mission.Transform.Position;
        Until(() => Mission.CurrentSubmissionIndex == 2, "the bricks are next", 20);
        DismissWindows();
        Mission.SkipCurrentSubmission();
        Until(() => Mission.CurrentSubmissionIndex == 3, "the roof is next", 20);
        DismissWindows();
        Mission.SkipCurrentSubmission();
        for (int i = 0; i < 20 && KrMissionManager.CurrentMission; i++) DismissWindows();
        Check(!KrMissionManager.CurrentMission, "the contract has ended");
        // Exactly one more is expected, so a contract that counted twice would fail as well.
        Check(Progress == done + 1, $"the accomplishment counts it: {done}, then {Progress}");
        Pass(2);
        Transform camera = Camera.Main!.Transform;
        camera.Position = site + new Vector3(16, 12, 24);
        camera.LookAt(site + new Vector3(0, 2, 0));
        Picture("5 house");
    }

    private static float Progress => KrAchievementManager.GetAchievementValue(KrAchievements.CompleteConcreteMissions);
}
