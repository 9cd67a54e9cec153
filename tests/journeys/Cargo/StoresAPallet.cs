using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>A long press on a pallet opens its menu; its last entry sends it to the warehouse.</summary>
public sealed class StoresAPallet : Journey
{
    /// <summary>From the middle of the ring to the entry for the warehouse, at its upper left.</summary>
    private static readonly Vector2 toWarehouse = new(-70, 70);

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Transform main = machine.MainTransform!;
        machine.SetObject(main.ToWorldPoint(new(-8, 0.2f, 25)), main.Rotation, SetObjectParams.None, ResetObjectType.SetPosition);
        Vector3 place = main.ToWorldPoint(new Vector3(-5, 0.2f, 5));
        KrCargoManager cargo = KrCargoManager.Instance;
        cargo.InstantiateCargoObject(Goods.Bricks, place, Turn.Euler(0, 20, 0));
        Pass(2);

        PointAtPlace(place + new Vector3(0, 0.5f, 0));
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the pallet's menu is open", 4);
        PointAt(Mouse.Position + toWarehouse);
        Pass(0.2f);
        See("menu");
        Release(KeyCode.MouseLeft);
        Until(() => cargo.GetStoredCargoAmount(Goods.Bricks) == 1, "the pallet is in the warehouse", 3);
        Pass(0.5f);
        Check(cargo.CargoObjects.Count == 0 && !KrAdministration.GamePaused, "it is gone, and the game goes on");
    }
}
