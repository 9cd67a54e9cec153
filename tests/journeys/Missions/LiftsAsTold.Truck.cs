using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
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

    /// <summary>Two walls of a timber house, over the bed that has brought them.</summary>
    private void SetWalls()
    {
        BeginAfterOpeners(12, House);
        AwaitWork(House, 0);
        SkipPart(static () => IsAt(House, 0), "the floor");
        AwaitWork(House, 1);
        StandBeside(OnSite(2, -8));
        KrCargoAreaMobile bed = KrMachineManager.CurrentMachine!.CargoArea!;
        KrCargoObject.CargoData wall = KrCargoManager.Instance.GetCargoData("Cargo_TimberWall")!;
        for (int i = 0; i < 2; i++) Check(bed.LoadFromStorage(wall), "the bed takes the walls");
        ObeyUntil("walls", static () => !IsAt(House, 1), static () => $"{Mission!.Progress:0%}");
        AwaitWork(House, 2);
        Until(static () => Says(Words, KrText.Hint_packUp), "he reads that the crane is folded before it fetches more", 10);
    }

    /// <summary>Two trusses onto the roof, from before the house. The first one stands in the way of the second.</summary>
    private void SetTrusses()
    {
        const int Roof = 3;
        BeginHouseAt(Roof);
        BringBeforeHouse("Cargo_RoofTruss", 2);
        ObeyUntil("trusses", static () => !IsAt(House, Roof), static () => $"{Mission!.Progress:0%}");
    }

    /// <summary>The ridge is too high for the truck's own crane. A tower crane takes the tree off the bed.</summary>
    private void SetTree()
    {
        const int Ridge = 4;
        BeginHouseAt(Ridge);
        BringBeforeHouse("Tree_Cargo", 1);
        Until(static () => Says(Words, KrText.Hint_dealer), "he is sent to a dealer for a higher crane");
        KrMachine.MachineData crane = Spawn(BR_S10_TowerCrane, OnSite(8.6f, 8.3f), Inwards).data;
        Until(() => Mission!.craneArea.AddMachineAsCraneAreaMachine(crane), "the crane stands on its pad", 30);
        StandBeside(OnSite(-2.5f, -19), turn: 0);
        Until(static () => Says(Words, KrText.Hint_intoRing), "he is told to come closer from the street");
        StandBeside(OnSite(-2.5f, -9), turn: 0);
        Until(static () => Says(Words, KrText.Hint_changeTo), "he is sent to its seat");
        SitIn(crane.machineID);
        Until(static () => !Says(Words, KrText.Hint_changeTo), "he reads what to do in the crane");
        KrConditionDeliverObjects tree = Task<KrConditionDeliverObjects>()!;
        ObeyUntil("tree on the ridge", () => tree.Progress >= 1, () => $"{tree.Progress:0%}");
    }

    private void BeginHouseAt(int part)
    {
        BeginAfterOpeners(12, House);
        for (int before = 0; before < part; before++)
        {
            AwaitWork(House, before);
            SkipPart(() => IsAt(House, before), $"part {before}");
        }
        AwaitWork(House, part);
    }

    private void BringBeforeHouse(string kind, int pieces)
    {
        StandBeside(OnSite(-2.5f, -9), turn: 0);
        KrCargoAreaMobile bed = KrMachineManager.CurrentMachine!.CargoArea!;
        KrCargoObject.CargoData goods = KrCargoManager.Instance.GetCargoData(kind)!;
        for (int i = 0; i < pieces; i++) Check(bed.LoadFromStorage(goods), "the bed takes them");
    }

    /// <param name="along">Metres along the street from the site's middle.</param>
    private void StandInTheStreet(float along) => StandBeside(OnSite(along, -1.5f));

    private void StandBeside(Vector3 work, float turn = 90)
    {
        const KrMachine.MachineID Id = Ostrin_T66_FlatbedTruck;
        Vector3 place = work + Vector3.UnitY / 10;
        KrMachine? truck = KrMachineManager.Instance.GetMachine(Id);
        if (!truck) truck = Spawn(Id, place);
        truck.SetObject(place, Turn.Euler(0, Inwards + turn, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        SitIn(Id);
        Pass(1);
    }
}
