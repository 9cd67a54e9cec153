using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// By keys and mouse, the player drives a machine onto a low loader, secures it, takes it along and drives it off. With the smallest one
/// the game is left on the ramps and on the deck.
/// </summary>
public class RidesOnALowLoader : CargoJourney
{
    /// <summary>km/h on the deck, and towards the ramps: heavy drums need a run-up.</summary>
    private const float Creeping = 5, RunUp = 9;

    private const int Forwards = 1, Backwards = -1;

    /// <summary>Which trailer carries it. Its deck takes so many tonnes, and begins and ends there in the trailer's frame.</summary>
    protected sealed record Loader(KrMachine.MachineID Id, float Tonnes, float DeckStart, float DeckEnd);

    protected virtual Loader Carrier => new(KrMachine.MachineID.KR_SemiTrailer_LowLoader, 50, -3.5f, -12);

    /// <summary>Metres by which a machine may stop before its place: it is put there when it is secured.</summary>
    private const float Short = 0.8f;

    /// <summary>Metres by which the tractor stands further ahead, to leave room behind a long trailer.</summary>
    private float Ahead => -12 - Carrier.DeckEnd;

    /// <summary>Metres from which on a loader's arm is slow.</summary>
    private const float Large = 6;

    /// <summary>
    /// Seconds that bring shovel or blade off the ground, and no higher: a raised one makes small loaders fall over. What reaches the
    /// deck's end before the wheels are on the ramps must clear it.
    /// </summary>
    private float Raising => rider.data.machineClass switch
    {
        KrMachine.MachineClass.Backhoe => 2.2f,
        KrMachine.MachineClass.WheelLoader when rider.Length > Large => 2.2f,
        KrMachine.MachineClass.WheelLoader or KrMachine.MachineClass.MotorGrader or KrMachine.MachineClass.Compactor => 1.6f,
        _ => 0.8f,
    };

    private KrMachine tractor = null!;
    private KrMachine trailer = null!;
    private KrMachine rider = null!;

    public override bool IsLong => IsAboutASibling;

    public override IEnumerable<string> Cases =>
        TransportDecks.Riders(Carrier.Tonnes, Carrier.DeckStart - Carrier.DeckEnd).Select(static machine => machine.Id.ToString());

    private KrMachine.MachineID RiderId => Enum.Parse<KrMachine.MachineID>(Case);

    protected override void Play()
    {
        TakeTheSeat();
        if (!KrMachineManager.Instance.GetMachine(Carrier.Id)) Spawn(Carrier.Id, On(10, 8), 90);
        trailer = KrMachineManager.Instance.GetMachine(Carrier.Id)!;
        tractor = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
        const SetObjectParams How = SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset;
        trailer.SetObject(On(10 + Ahead, -12), Turn.Euler(0, 90, 0), How, ResetObjectType.ResetDrive);
        tractor.SetObject(On(14 + Ahead, -12), Turn.Euler(0, 90, 0), How, ResetObjectType.ResetDrive);
        SitIn(tractor.data.machineID);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Pass(1);
        Check(tractor.HasConnectedPassiveCoupling, "the trailer hangs on the tractor");
        Hold(KeyCode.DownArrow, 8);
        Picture("ramps down");

        rider = Take(RiderId, Behind(8), 90);
        const SetObjectParams Placed = SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset;
        rider.SetObject(Behind(8), Turn.Euler(0, 90, 0), Placed, ResetObjectType.ResetDrive);
        Hold(KeyCode.UpArrow, Raising);
        if (IsLeftMeanwhile) ComeBackOnTheRamps();
        DriveUp();
        Choose(KrText.attachMachine, ahead: 1); // seen from behind, the middle of a large dozer hides below its bonnet
        Check(rider.IsInTransportMode, "it is secured");
        Picture("secured");
        if (IsLeftMeanwhile) SaveAndLoad();
        Find();
        Check(rider.IsInTransportMode && trailer.OwnTransportArea!.ContainsFixatedMachine(rider), "it is still secured");
        Travel();
        SitIn(rider.data.machineID);
        Pass(2); // the camera flies there
        Choose(KrText.detachMachine, ahead: 1);
        Check(!rider.IsInTransportMode, "it is free again");
        Creep(Backwards, () => trailer.MainTransform!.ToLocalPoint(rider.GetPosition()).Z < Carrier.DeckEnd - 8, "it is off the ramps");
        Picture("off");
        Check(rider.GetPosition().Y < On(0, 0).Y + 0.1f, "it stands on the ground");
    }

    private bool IsLeftMeanwhile => RiderId == KrMachine.MachineID.Kobbin_E05_CompactExcavator;

    private void ComeBackOnTheRamps()
    {
        float halfWayUp = Carrier.DeckEnd - 1.4f;
        Creep(Forwards, () => trailer.MainTransform!.ToLocalPoint(rider.GetPosition()).Z > halfWayUp, "it is on the ramps");
        Vector3 stood = rider.GetPosition();
        SaveAndLoad();
        Find();
        Picture("on the ramps");
        CheckNear(0, Vector3.Distance(stood, rider.GetPosition()), 0.1f, "the way that it slid down the ramps");
    }

    private void Find()
    {
        rider = KrMachineManager.Instance.GetMachine(RiderId)!;
        trailer = KrMachineManager.Instance.GetMachine(Carrier.Id)!;
        tractor = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
    }

    /// <summary>So many metres behind the trailer's ramps.</summary>
    private Vector3 Behind(float metres) =>
        trailer.MainTransform!.ToWorldPoint(new Vector3(0, 0, Carrier.DeckEnd - 2 - metres)) with { Y = On(0, 0).Y };

    private void DriveUp()
    {
        KrMachineTransportArea deck = trailer.OwnTransportArea!;
        KrPoint place = deck.transportPoints.Find(place => place.machineID == RiderId).point;
        Creep(Forwards, () => deck.Transform.ToLocalPoint(rider.GetPosition()).Z > place.position.Z - Short, "it is on the deck");
        Picture("on the deck");
        Check(rider.IsOnTransportArea, "the deck knows of it");
    }

    /// <summary>Drives slowly along the trailer's middle until it is there, and stops.</summary>
    private void Creep(int way, Func<bool> isThere, string what)
    {
        bool IsOnDeck() => trailer.MainTransform!.ToLocalPoint(rider.GetPosition()).Z > Carrier.DeckEnd;
        LaneDriver driver = new(rider, Step, trailer.MainTransform!)
        {
            Deadzone = rider.data.machineClass == KrMachine.MachineClass.Compactor ? 3 : 0.8f,
            Fastest = () => IsOnDeck() ? Creeping : RunUp,
        };
        driver.Go(way * float.MaxValue, 0, () => !isThere(), 60);
        if (!isThere()) Picture("stuck");
        Check(isThere(), what);
        Pass(1);
    }

    private void Travel()
    {
        SitIn(tractor.data.machineID);
        Hold(KeyCode.UpArrow, 8);
        Vector3 on = trailer.MainTransform!.ToLocalPoint(rider.GetPosition());
        Vector3 from = rider.GetPosition();
        Press(KeyCode.W);
        Until(() => Vector3.Distance(from, rider.GetPosition()) > 5, "it travels", 12); // with the heaviest, the tractor starts slowly
        Release(KeyCode.W);
        Hold(KeyCode.S, 2);
        Pass(1);
        Picture("travels");
        CheckNear(0, Vector3.Distance(on, trailer.MainTransform.ToLocalPoint(rider.GetPosition())), 0.01f,
            "the way that it slid on the deck");
        Hold(KeyCode.DownArrow, 8);
    }
}
