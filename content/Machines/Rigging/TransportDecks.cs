namespace Kr.Content.Machines;

/// <summary>Lets machines ride on a trailer. The model marks the "Deck": the box over its floor in which they stand.</summary>
public static class TransportDecks
{
    /// <summary>Whoever may be driven onto a low loader.</summary>
    private static readonly KrMachine.MachineClass[] riders =
    [
        KrMachine.MachineClass.Excavator, KrMachine.MachineClass.Backhoe, KrMachine.MachineClass.WheelLoader, KrMachine.MachineClass.Dozer,
        KrMachine.MachineClass.MotorGrader, KrMachine.MachineClass.Roller, KrMachine.MachineClass.Compactor,
        KrMachine.MachineClass.AsphaltPaver, KrMachine.MachineClass.ColdPlaner, KrMachine.MachineClass.RotaryDrill,
    ];

    /// <param name="tonnes">The heaviest machine that it carries.</param>
    internal static void AddTransportDeck(this Rigging rig, uint uid, float tonnes)
    {
        (_, Mark deck) = rig.Place("Deck");
        SceneObject place = rig.AddAt("Deck");
        place.Layer = (int)KrLayer.MachineTrigger;
        place.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = deck.Size;
        });
        place.Add<KrMachineTransportArea>(area =>
        {
            area.machineState = KrMachineState.Always;
            area.componentOrder = 82;
            area.componentUID = uid;
            area.transportPoints = [.. Riders(tonnes, deck.Size.Z).Select(machine => PlaceOf(machine, deck.Size))];
        });
    }

    /// <summary>Whether a machine may ride on a deck at all.</summary>
    internal static bool CanRide(MachineDefinition machine) =>
        machine.Type == KrMachineType.Vehicle && riders.Contains(machine.Class);

    /// <summary>All that a deck for so many tonnes carries, which is so many metres long.</summary>
    public static IEnumerable<MachineDefinition> Riders(float tonnes, float length) => AllMachines.Definitions.Where(machine =>
        machine.Row.Tonnes <= tonnes && CanRide(machine) && HasRoom(machine, length));

    private static bool HasRoom(MachineDefinition machine, float length)
    {
        const float Play = 0.05f; // metres, before the neck
        return machine.ReachesOverNeck || Ahead(machine, length) + machine.Footprint.Max.Z <= length / 2 + Play;
    }

    private static KrMachineTransportArea.TransportPoint PlaceOf(MachineDefinition machine, Vector3 deck) =>
        new(machine.Id, new KrPoint(new Vector3(0, -deck.Y / 2, Ahead(machine, deck.Z)), Quaternion.Identity));

    /// <summary>A machine stands in the middle of the deck. One that is longer reaches over the neck.</summary>
    private static float Ahead(MachineDefinition machine, float length)
    {
        Bounds size = machine.Footprint;
        float ahead = -size.Center.Z;
        float behind = length / 2 + ahead + size.Min.Z;
        return behind < 0 ? ahead - behind : ahead;
    }
}
