using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// A machine from the dealer to the end of a working day, by keys and mouse: it is bought, stands still, reaches its top speed, turns,
/// stops, moves all its parts, does its work (see <see cref="Proof"/>), and comes back from a saved game in the pose in which it was left.
/// "./journeys EarnsItsPrice/Dunmar_M16_WheelExcavator", or the whole fleet without a name.
/// </summary>
public sealed partial class EarnsItsPrice : Journey
{
    /// <summary>Where the road beside the yard begins to be straight, and its length in metres.</summary>
    private static readonly Vector3 road = Yard.Middle + new Vector3(8, 0.05f, -43.3f);
    private const float RoadLength = 236;

    /// <summary>Frames in which the trolley of the largest crane comes to the end of its jib.</summary>
    private const int LongestWay = 3600;

    private const string CraneBoom = "CraneBoom";

    private KrMachine machine = null!;

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    private KrMachine.MachineID Id => Enum.Parse<KrMachine.MachineID>(Case);

    public override bool IsLong => true;

    public override IEnumerable<string> Cases => AllMachines.Definitions.Select(static machine => machine.Id.ToString());

    protected override void Play()
    {
        TakeTheSeat();
        Buy();
        switch (Fleet.GetMachineData(Id).type)
        {
            case KrMachineType.Trailer: PlayTrailer(); break;
            case KrMachineType.Stationary: PlayCrane(); break;
            default: PlayVehicle(); break;
        }
        SaveInAWorkingPose();
    }

    private void PlayVehicle()
    {
        machine = SitIn(Id);
        Place(road, 90);
        PictureFrom("2 front", new(6.5f, 2.6f, 9), new(0, 1.2f, 0.5f));
        PictureFrom("3 rear", new(-7, 3.4f, -8), new(0, 1.2f, 0));
        StandStill(machine);
        Drive(machine.machineController switch
        {
            KrVehicleController wheels => wheels.maxSpeed,
            KrTrackController tracks => tracks.normalSpeed,
            _ => 0,
        });
        TurnRound(new(-2, 0.05f, -13), 0);
        MoveParts(machine);
        Prove();
    }

    private void Prove()
    {
        foreach (Proof proof in Proof.For(machine, Step)) proof.Run((name, eye, target) => PictureFrom(name, eye, target));
    }

    private void Buy()
    {
        ReachLevel(20);
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3;
        Company.AdjustPlayerMoney(3_000_000 - Company.PlayerMoney);
        DismissWindows();
        KrMachine.MachineData offer = Fleet.GetMachineData(Id);
        if (offer.machineExistence == KrMachineExistence.None && !offer.isHidden) BuyAtTheTrader(offer);
        else if (!Fleet.GetMachine(Id)) Spawn(Id, Yard.Middle + new Vector3(62, 0.1f, 12), heading: 20);
    }

    private void BuyAtTheTrader(KrMachine.MachineData offer)
    {
        foreach (KrMachine.MachineData other in Fleet.ActiveMachineDataCopy) // the test track begins with nearly as many as may be out
            if (other != KrMachineManager.CurrentMachineData)
                Fleet.UnloadMachine(other.machineID, MachineUnloadMode.Sell, out _, KrMachine.UnloadTime.Instant);
        KrUIManager.ShowLocationMenu(Trader.Open());
        Arrive(ScreenType.VehicleTrader);
        ChooseMachine(Id);
        Picture("1 at the trader");
        int money = Company.PlayerMoney;
        ClickOn("Buy");
        Pass(0.6f);
        ClickAccept();
        Pass(0.8f);
        DismissWindows();
        Check(offer.machineExistence == KrMachineExistence.Purchased, $"{Id} belongs to the company");
        Check(money - Company.PlayerMoney <= offer.price, $"it cost {money - Company.PlayerMoney}, not more than {offer.price}");
        for (int i = 0; i < 4 && KrUIManager.ActiveMenu; i++) Tap(KeyCode.Escape);
        Until(() => KrAdministration.GameRunning, "the game goes on", 5);
    }

    private void Place(Vector3 at, float heading)
    {
        machine.SetObject(at, Turn.Euler(0, heading, 0), SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.ResetDrive);
        Pass(2.5f); // a heavy crane rocks for a while
    }

    private void StandStill(KrMachine parked)
    {
        Vector3 low = parked.GetPosition(), high = low;
        for (int i = 0; i < 60; i++)
        {
            Step();
            low = Vector3.Min(low, parked.GetPosition());
            high = Vector3.Max(high, parked.GetPosition());
        }
        CheckNear(0, (high - low).Length(), 0.002f, "the way that it strays in a second");
    }

    /// <summary>Up to its top speed, unless the road is too short for that, and stops.</summary>
    /// <param name="promised">km/h.</param>
    private void Drive(float promised)
    {
        var line = new SceneObject("Lane");
        line.Transform.SetPose(road, Turn.Euler(0, 90, 0));
        float fastest = 0, aside = 0;
        new LaneDriver(machine, Step, line.Transform) { CorrectsBy = 0.2f, TurnsOn = 0.4f }.Go(RoadLength, 0, () =>
        {
            fastest = MathF.Max(fastest, machine.CurrentSpeed);
            aside = MathF.Max(aside, MathF.Abs(line.Transform.ToLocalPoint(machine.GetPosition()).X));
            return fastest < promised * 0.97f;
        }, seconds: 60);
        Console.WriteLine($"{Case}: {fastest:0.0} of {promised:0} km/h after {line.Transform.ToLocalPoint(machine.GetPosition()).Z:0} m");
        Check(fastest > promised * 0.85f, $"it reaches {promised} km/h, not only {fastest}");
        Check(aside < 3, "it keeps to its lane");
        Until(() =>
        {
            bool isForward = machine.CurrentSpeed > 0.4f;
            if (isForward && !Buttons.IsHeld(KeyCode.S)) Press(KeyCode.S);
            if (!isForward && Buttons.IsHeld(KeyCode.S)) Release(KeyCode.S);
            return machine.AbsCurrentSpeed < 0.3f;
        }, "it stops", 15);
        if (Buttons.IsHeld(KeyCode.S)) Release(KeyCode.S);
        line.Destroy();
    }

    /// <param name="place">From the yard's middle.</param>
    private void TurnRound(Vector3 place, float heading)
    {
        Place(Yard.Middle + place, heading);
        float turned = 0;
        Press(KeyCode.W);
        Press(KeyCode.D);
        for (int i = 0; i < 8 && turned < 60; i++)
        {
            float before = machine.MainTransform!.Euler.Y;
            Pass(0.5f);
            turned += Turn.Difference(before, machine.MainTransform.Euler.Y);
        }
        Release(KeyCode.W);
        Release(KeyCode.D);
        Hold(KeyCode.S, 0.4f);
        Check(turned > 20, $"it turns by {turned} degrees in four seconds");
        Check(machine.MainTransform!.Up.Y > 0.98f, "it stays upright");
        Until(() => machine.AbsCurrentSpeed < 0.3f, "it stops", 15);
    }

    /// <summary>Each part that has a stick goes to both of its ends by keys, unless it touches the ground on the way.</summary>
    /// <param name="moved">The driven machine, or the trailer behind it.</param>
    private void MoveParts(KrMachine moved)
    {
        SiteField.Put(machine, moved == machine ? 16 : 30, Pass);
        var clearance = new Clearance(moved);
        foreach (KrMachineState state in (ReadOnlySpan<KrMachineState>)[KrMachineState.Drive, KrMachineState.Function1])
        {
            KrMovementComponent[] parts = [.. moved.machineComponents.OfType<KrMovementComponent>()
                .Where(part => part.machineState == state && PartKeys.Of(part) is not null)];
            if (parts.Length == 0) continue;
            if (machine.currentMachineState != state) Tap(KeyCode.Tab);
            Until(() => machine.currentMachineState == state, $"it comes to the state {state}", 25);
            foreach (KrMovementComponent part in parts.OrderBy(static part => (part.Name != CraneBoom, part.componentOrder)))
            {
                MakesWay.For(part, moved, Step);
                MoveThrough(part, clearance);
            }
        }
        if (machine.MachineType == KrMachineType.Stationary) return;
        if (machine.hasStabilizer || HasToFold(machine)) MakesWay.FoldUp(machine, Step);
        if (machine.currentMachineState != KrMachineState.Drive) Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Drive, "it can drive again", 25);
    }

    private static bool HasToFold(KrMachine machine) =>
        machine.machineComponents.OfType<IKrPreventFunctionSwitch>().Any(static part => !part.CanSwitchMode(KrMachineState.Drive));

    private void MoveThrough(KrMovementComponent part, Clearance clearance)
    {
        var (more, less) = PartKeys.Of(part)!.Value;
        float low = part.state, high = part.state, before = part.state;
        // Up first, and in the end to where it was: most parts are lifted by that, and make way for the next ones.
        // A skid loader's arms stay up: its shovel can't tip on the ground. So does a truck crane's boom, which folds behind the cab.
        bool staysUp = part.Name is "LoaderArms" or CraneBoom;
        foreach (KeyCode key in (ReadOnlySpan<KeyCode>)[more, less, more])
        {
            int still = 0;
            Press(key);
            for (int i = 0; i < LongestWay && still < 20; i++)
            {
                float last = part.state;
                Step();
                still = MathF.Abs(part.state - last) < 1e-5f ? still + 1 : 0;
                low = MathF.Min(low, part.state);
                high = MathF.Max(high, part.state);
                if (i % 6 == 0) clearance.Check(part.Name);
                if (!part.HasLimits && high - low > 0.6f) break;
                if (!staysUp && low < before && part.state >= before && key == more && high > 0.97f) break;
            }
            Release(key);
            Pass(0.2f);
        }
        Console.WriteLine($"{Case}: {part.Name} {low:0.00} to {high:0.00}");
        if (part.HasLimits) Check(high - low > 0.4f, $"{part.Name} goes through its range, not only from {low} to {high}");
        else Check(high - low > 0.5f, $"{part.Name} turns");
    }

    /// <summary>Whatever the last work has left is found again.</summary>
    private void SaveInAWorkingPose()
    {
        Dictionary<string, float> pose = Pose();
        Vector3 place = machine.GetPosition();
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(() => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat();
        Pass(1);
        machine = Fleet.GetMachine(Id)!;
        Check(machine, "the machine is there again");
        CheckNear(0, Vector3.Distance(place, machine.GetPosition()), 0.3f, "metres from where it was left");
        foreach (var (part, state) in Pose()) CheckNear(pose[part], state, 0.06f, $"the state of {part} after loading");
    }

    private Dictionary<string, float> Pose() => machine.machineComponents.OfType<KrMovementComponent>()
        .Where(static part => part.HasLimits).ToDictionary(static part => part.Name, static part => part.state);

    private void PictureFrom(string name, Vector3 eye, Vector3 target)
    {
        KrUIManager.ShowHUD(false);
        float size = machine.machineTrigger!.Size.Length() / 9;
        PictureOf(machine, name, eye * size, target * size);
        KrUIManager.ShowHUD(true);
    }
}
