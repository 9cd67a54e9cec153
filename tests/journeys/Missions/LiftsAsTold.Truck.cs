using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// A truck's own crane in a street of houses.
public sealed partial class LiftsAsTold
{
    /// <summary>From one pavement to the other, over the truck: first kerbstones, then a tree that stands right before a house.</summary>
    private void SetInTheStreet()
    {
        BeginAfterOpeners(12, Street);
        AwaitWork(Street, 0);
        StandInTheStreet(-5.5f);
        ObeyUntil("kerbs", static () => !IsAt(Street, 0), static () => $"{Mission!.Progress:0%}");
        AwaitWork(Street, 1);
        SkipPart(static () => IsAt(Street, 1), "the asphalt");
        AwaitWork(Street, 2);
        StandInTheStreet(-5);
        KrConditionDeliverObjects trees = Task<KrConditionDeliverObjects>()!;
        float before = trees.Progress;
        ObeyUntil("tree", () => trees.Progress > before, () => $"{trees.Progress:0%}");
    }

    /// <param name="along">Metres along the street from the site's middle.</param>
    private void StandInTheStreet(float along)
    {
        const KrMachine.MachineID Id = Ostrin_T66_FlatbedTruck;
        Vector3 place = OnSite(along, -1.5f) + Vector3.UnitY / 10;
        KrMachine? truck = KrMachineManager.Instance.GetMachine(Id);
        if (!truck) truck = Spawn(Id, place);
        truck.SetObject(place, Turn.Euler(0, Inwards + 90, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        SitIn(Id);
        Pass(1);
    }
}
