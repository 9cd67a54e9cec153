using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>A deck that carries other machines. Its object has a trigger over the deck; machines in it can be fixed.</summary>
public partial class KrMachineTransportArea : KrMachineComponent, ITriggerEnter, ITriggerExit
{
    private const int RefusalMessageID = -2;

    /// <summary>Where a machine of one model stands on the deck, in the deck's own frame.</summary>
    public readonly record struct TransportPoint(KrMachine.MachineID machineID, KrPoint point)
    {
        public TransportPoint(Vector3 position, Quaternion rotation, KrMachine.MachineID machineID) : this(machineID,
            new KrPoint(position, rotation))
        {
        }

        /// <summary>Where a machine stands that hangs on the deck.</summary>
        public TransportPoint(KrMachine machine)
            : this(machine.data.machineID, new KrPoint(machine.Transform.LocalPosition, machine.Transform.LocalRotation))
        {
        }
    }

    /// <summary>Only models with a place can be carried.</summary>
    public List<TransportPoint> transportPoints = [];

    /// <summary>Machines that stand on the deck, and those that are fixed there.</summary>
    public readonly List<KrMachine> triggeredMachines = [], fixatedMachines = [];

    /// <summary>The first place of a model is the one that is used.</summary>
    private readonly Dictionary<KrMachine.MachineID, List<KrPoint>> machinePositions = [];

    private readonly Dictionary<KrMachine, int> collidersInside = [];

    /// <summary>A saved game has them on the deck. They are fixed there when the game begins.</summary>
    private KrMachine.MachineID[] awaitedMachines = [];

    public bool InUse => triggeredMachines.Count + fixatedMachines.Count > 0;

    [Unused] public List<KrMachine> TriggeredMachines => triggeredMachines;

    [Unused] public List<KrMachine> FixatedMachines => fixatedMachines;

    /// <summary>All that is fixed on the deck, also while a saved game is still being loaded.</summary>
    public IEnumerable<KrMachine.MachineData> CarriedMachines =>
        fixatedMachines.Select(static carried => carried.data).Union(awaitedMachines.Select(KrMachineManager.Instance.GetMachineData));

    public override void InitComponent()
    {
        machinePositions.Clear();
        foreach (TransportPoint place in transportPoints)
        {
            if (!machinePositions.TryGetValue(place.machineID, out List<KrPoint>? places)) machinePositions[place.machineID] = places = [];
            places.Add(place.point);
        }
    }

    public bool CanBeTransported(KrMachine other) => machinePositions.ContainsKey(other.data.machineID);

    /// <summary>Something stands on the deck that would slide off.</summary>
    [Unused]
    public bool ContainsUnfixatedMachines() =>
        triggeredMachines.Count != fixatedMachines.Count || triggeredMachines.Exists(standing => !fixatedMachines.Contains(standing));

    public bool ContainsTriggeredMachine(KrMachine other) => triggeredMachines.Contains(other);

    public bool ContainsFixatedMachine(KrMachine other) => fixatedMachines.Contains(other);

    public void AddTriggeredMachine(KrMachine other)
    {
        if (triggeredMachines.AddIfNotContained(other)) other.OtherTransportArea = this;
    }

    public void RemoveTriggeredMachine(KrMachine other)
    {
        // By now it may stand on another deck: that one is told first.
        if (triggeredMachines.Remove(other) && other.OtherTransportArea == this) other.OtherTransportArea = null;
    }

    /// <summary>The machine whose main body the collider belongs to: a boom that swings over the deck does not count.</summary>
    private KrMachine? StandingMachine(Collider collider)
    {
        Body? body = collider.Body;
        KrMachineComponent? part = body ? body.Get<KrMachineComponent>() : null;
        KrMachine? other = part ? part.machine : null;
        return other && other != machine && ReferenceEquals(other.MainTransform, body!.Transform) && !CanTow(other) ? other : null;
    }

    /// <summary>A tractor that is backed up to be coupled reaches over the front of the deck, and doesn't stand on it.</summary>
    private bool CanTow(KrMachine other) => other.GetInChildren<KrMachineCouplingActive>() is { } plate
        && machine.GetInChildren<KrMachineCouplingPassive>() is { } pin && plate.couplingType == pin.couplingType;

    public void OnTriggerEnter(Collider other)
    {
        KrMachine? standing = StandingMachine(other);
        if (!standing) return;
        collidersInside[standing] = collidersInside.GetValueOrDefault(standing) + 1;
        AddTriggeredMachine(standing);
    }

    public void OnTriggerExit(Collider other)
    {
        KrMachine? standing = StandingMachine(other);
        if (!standing) return;
        // A part that entered while its machine was still being made was not counted.
        int inside = collidersInside.GetValueOrDefault(standing) - 1;
        collidersInside[standing] = inside;
        if (inside > 0) return;
        collidersInside.Remove(standing);
        if (!ContainsFixatedMachine(standing)) RemoveTriggeredMachine(standing);
    }

    /// <summary>The player's button: fixes a machine that stands on the deck, or releases it.</summary>
    public void FixateMachineToggle(KrMachine other)
    {
        if (ContainsFixatedMachine(other)) Disconnect(other);
        else if (ContainsTriggeredMachine(other)) Connect(other);
    }

    /// <summary>
    /// Brings a machine to its place on the deck and fixes it there. False when that is not possible, and then tells why.
    /// </summary>
    public bool Connect(KrMachine triggered)
    {
        if (machine.CargoArea && machine.CargoArea.InUse) return Refuse(KrText.machineHasCargoLoaded, 5);
        if (!machinePositions.TryGetValue(triggered.data.machineID, out List<KrPoint>? places))
            return Refuse(KrText.machineTransportNotPossible, 5);
        if (places.Count == 0) return Refuse(KrText.noSuitableMachineTransport, 2);
        KrPoint place = Transform.TransformPoint(places[0]);
        if (IsTaken(place, triggered)) return Refuse(KrText.noSpawnpointFound, 2);

        const SetObjectParams how = SetObjectParams.ClearReset | SetObjectParams.IgnoreCenterOffset | SetObjectParams.SetTransportPosition;
        triggered.SetObject(place, how, ResetObjectType.SetPosition);
        Fixate(triggered);
        KrEvents.TransportMachine.Fire(this, new KrMachineTransportArgs(true, machine, triggered));
        return true;
    }

    private static bool Refuse(KrText reason, float seconds)
    {
        KrUIWindowController.ShowMessageWindow(reason, seconds, RefusalMessageID, true);
        return false;
    }

    private bool IsTaken(KrPoint place, KrMachine triggered)
    {
        KrBounds box = triggered.GetMachineTriggerBounds(combineWithCoupledMachine: false, backToTheWall: false);
        return KrPositionManager.Instance.GetMachinesInArea(place.position, place.rotation, box.size, box.center, groundOffset: 0.1f,
            KrPositionManager.SweepTestParams.IncorporateCenterOffset)
            .Exists(other => other != triggered && other != machine && other != machine.ConnectedActiveMachine);
    }

    private void Fixate(KrMachine other)
    {
        other.ActivateTransportMode(Transform);
        fixatedMachines.AddIfNotContained(other);
        Weigh();
    }

    private void Weigh()
    {
        float sum = 0;
        Vector3 middle = Vector3.Zero;
        foreach (KrMachine carried in fixatedMachines)
            foreach (Body part in carried.Object.GetAllInChildren<Body>())
            {
                sum += part.Mass;
                middle += part.Mass * part.Transform.Position;
            }
        KrLoadWeight.Set(this, sum, sum > 0 ? middle / sum : Transform.Position);
    }

    /// <summary>Lets a machine go that was fixed on the deck. It still stands there.</summary>
    public void Disconnect(KrMachine fixated)
    {
        fixatedMachines.Remove(fixated);
        Weigh();
        fixated.DeactivateTransportMode();
        KrEvents.TransportMachine.Fire(this, new KrMachineTransportArgs(false, machine, fixated));
    }

    /// <summary>What is on the deck stays in the world.</summary>
    public override void OnSelfDestruct()
    {
        KrEvents.GameStarted -= OnGameStarted;
        foreach (KrMachine carried in fixatedMachines.ToArray()) carried.ResetToHomebase();
    }

    public override void OnStore()
    {
        componentData = new KrMachineTransportAreaPersistence
        {
            machinesFixated = fixatedMachines.Count > 0,
            machineIDs = [.. fixatedMachines.Select(static carried => carried.data.machineID)],
        };
        base.OnStore();
    }

    /// <summary>The machines are fixed again when all of them stand in the world.</summary>
    public override void OnRestore()
    {
        base.OnRestore();
        KrEvents.GameStarted -= OnGameStarted;
        awaitedMachines = [];
        if (componentData is not KrMachineTransportAreaPersistence { machinesFixated: true } saved
            || KrProfileManager.ActiveProfile.ProfileVersion <= 0.7f) return;
        awaitedMachines = saved.machineIDs;
        KrEvents.GameStarted += OnGameStarted;
    }

    private void OnGameStarted(KrGameStartedArgs args)
    {
        if (!args.gameStarted) return;
        KrEvents.GameStarted -= OnGameStarted;
        foreach (KrMachine.MachineID id in awaitedMachines)
        {
            KrMachine? carried = KrMachineManager.Instance.GetMachine(id);
            if (!carried) continue;
            AddTriggeredMachine(carried);
            Fixate(carried);
        }
        awaitedMachines = [];
    }
}
