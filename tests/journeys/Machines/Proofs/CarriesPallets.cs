/*
 * Loads one layer of pallets on a cargo deck, drives off, brakes and measures how far each pallet
 * has moved on the deck. Show checks the cells of the deck against the table, has TurnBody make a
 * flatbed of it where there is a choice, and fastens the load before it notes the places. At the
 * end it undoes all this in reverse: unfasten, remove the pallets, turn the body back. The deck
 * may belong to the trailer, while the keys drive the machine.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Takes a full layer of pallets along without one of them sliding.</summary>
public sealed class CarriesPallets(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Cells across, up and along.</summary>
    private static readonly Dictionary<KrMachine.MachineID, Int3> promised = new()
    {
        [KrMachine.MachineID.DROVIK_VS_D31_DumperCrane] = new(2, 2, 3),
        [KrMachine.MachineID.CV_K88_Dumper] = new(2, 2, 4),
        [KrMachine.MachineID.Torrick_Ridge_Sundrel_Dumper] = new(2, 2, 5),
        [KrMachine.MachineID.Ostrin_T66_FlatbedTruck] = new(2, 3, 5),
        [KrMachine.MachineID.KR_SemiTrailer_Flatbed] = new(2, 3, 10),
        [KrMachine.MachineID.KR_SemiTrailer_LowLoader] = new(2, 3, 6),
        [KrMachine.MachineID.KR_SemiTrailer_HeavyDuty] = new(3, 3, 14),
    };

    protected override bool IsMeant => Tried.HasCargoArea;

    protected override void Show(Camera camera)
    {
        // A machine with a cargo area but no entry in the table ends the proof here with an
        // exception.
        Int3 cells = PromiseOf(Tried, promised);
        KrCargoAreaMobile deck = Tried.CargoArea!;
        Check(deck.loadingDimensions.Equals(cells), $"it has {cells} cells, not {deck.loadingDimensions}");
        Machine.SetObject(Yard.Middle + new Vector3(36, 0.05f, -43.3f), Turn.Euler(0, 90, 0),
            SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);
        Rest(1.5f);
        TurnBody(toFlatbed: true);
        KrCargoObject.CargoData bricks = KrCargoManager.Instance.GetCargoData(Goods.Bricks)!;
        // One layer leaves out the height: 2 across, 3 up and 5 along give 2 * 5 = 10 pallets.
        int layer = cells.x * cells.z;
        for (int i = 0; i < layer; i++) Check(deck.LoadFromStorage(bricks), $"the deck takes {layer} pallets side by side, not {i}");
        Rest(1);
        // This is a toggle: the first call fastens the load, and the second one after the drive
        // lets it go.
        deck.FixateCargosToggle();
        Vector3[] stood = [.. Places(deck)];
        Vector3 from = Machine.GetPosition();
        Press(KeyCode.W, 9);
        camera("5 carries pallets", new(-8, 5, 9), new(0, 1, -3));
        Hold(KeyCode.S, true);
        // Braking comes before the measuring, so that a pallet which slides only then is found,
        // too.
        for (int i = 0; i < 900 && Machine.CurrentSpeed > 0.5f; i++) Step();
        Hold(KeyCode.S, false);
        // Pairs old and new places by their order in the deck's list, and takes the worst pallet.
        float slid = stood.Zip(Places(deck), Vector3.Distance).Max(), way = Vector3.Distance(from, Machine.GetPosition());
        Check(way > 15, $"it gets on with them, not only by {way:0} m");
        Check(slid < 0.01f, $"no pallet has slid, not by {slid} m");
        Figures.Add($"{layer} pallets over {way:0} m");
        deck.FixateCargosToggle();
        // Runs over a copy, because disconnecting may change the list.
        foreach (KrCargoObject? cargo in deck.cargoObjects.ToArray())
        {
            deck.ForceDisconnect(cargo);
            KrCargoManager.Instance.DestroyCargoObject(cargo!.CargoUID);
        }
        Step();
        TurnBody(toFlatbed: false);
    }

    /// <summary>Some tippers fold their sides down and are flatbeds then.</summary>
    private void TurnBody(bool toFlatbed)
    {
        KrSwitcherComponent? body = Tried.GetInChildren<KrSwitcherComponent>();
        // Nothing to do without a second body, or when the wanted one is already there.
        if (!body || body.IsCargoState == toFlatbed) return;
        RingMenu.Choose(static item => item.ToolTip == KrText.switchBody.Translate(), "the other body", Step);
        for (int i = 0; i < 600 && (body.IsAnimating || body.IsCargoState != toFlatbed); i++) Step();
        Check(!body.IsAnimating && body.IsCargoState == toFlatbed, "its body changes");
    }

    /// <summary>
    /// In the deck's own frame, so that the drive itself doesn't count as sliding.
    /// </summary>
    private static IEnumerable<Vector3> Places(KrCargoAreaMobile deck) =>
        deck.cargoObjects.Select(cargo => deck.Transform.ToLocalPoint(cargo!.Transform.Position));
}
