using System.Numerics;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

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
            area.transportPoints = [.. Riders(tonnes).Select(machine => PlaceOf(machine, deck.Size))];
        });
    }

    /// <summary>Whether a machine may ride on a deck at all.</summary>
    internal static bool CanRide(MachineDefinition machine) =>
        machine.Type == KrMachineType.Vehicle && riders.Contains(machine.Class);

    /// <summary>All that a deck for so many tonnes carries.</summary>
    public static IEnumerable<MachineDefinition> Riders(float tonnes) => AllMachines.Definitions.Where(machine =>
        machine.Row.Tonnes <= tonnes && CanRide(machine));

    /// <summary>In the middle of the deck. What is longer reaches over the neck.</summary>
    private static KrMachineTransportArea.TransportPoint PlaceOf(MachineDefinition machine, Vector3 deck)
    {
        Bounds size = machine.Footprint;
        float ahead = -size.Center.Z;
        float behind = deck.Z / 2 + ahead + size.Min.Z;
        if (behind < 0) ahead -= behind;
        return new KrMachineTransportArea.TransportPoint(machine.Id, new KrPoint(new Vector3(0, -deck.Y / 2, ahead), Quaternion.Identity));
    }
}
