/*
 * Tips a small load of hot asphalt from a bed into a paver that is set up behind it, and checks
 * that nothing gets lost. Show places the truck first, then shifts the paver so that its hopper
 * lies under the place where the load comes down. Only then does it put the load in and tip it by
 * keys. The bed may be the trailer's, as Tried decides.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Tips hot asphalt into the hopper of a paver behind it.</summary>
public sealed class FillsAPaver(KrMachine machine, Action step) : Proof(machine, step)
{
    private const float Load = 3;

    /// <summary>Cubic metres that the bed holds.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.DROVIK_VS_AM12_AsphaltDumper] = 14,
        [KrMachine.MachineID.Torrick_Ridge_Sundrel_AsphaltDumper] = 22,
        [KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe] = 26,
    };

    protected override bool IsMeant => Tips(GroundType.ASPHALT_HOT_CARGO);

    protected override void Show(Camera camera)
    {
        const float Throw = 0.5f; // from the edge of the bed to where its load comes down
        KrBulkCargoComponent bed = TippingBed!;
        CheckFigure(PromiseOf(Tried, promised), bed.fillAmount, "its bed");
        // With a trailer behind it, the machine stands 8 m farther on.
        SiteField.Put(Machine, Tried == Machine ? 26 : 34, Rest);
        KrMachine paver = Resources.Create($"KrVehicles/{KrMachine.MachineID.Pelgar_F60_AsphaltPaver}",
            SiteField.On(0, 12) + new Vector3(0, 0.05f, 0), Quaternion.Identity)!.Get<KrMachine>()!;
        paver.Init();
        KrBulkCargoComponent hopper = paver.GetInChildren<KrBulkCargoComponent>()!;
        float edge = bed.unloadComponents[0].Transform.Position.Z - Throw;
        float middle = hopper.Transform.ToWorldPoint((hopper.minBounds + hopper.maxBounds) / 2).Z;
        // Moves the paver along z only: with the edge at 5 and the middle of the hopper at 12, it
        // goes by -7.
        paver.SetObject(paver.GetPosition() + new Vector3(0, 0, edge - middle), Quaternion.Identity, SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.SetPosition);
        // Just 3 m³, far less than the bed holds.
        bed.terrain!.SpawnVehicleTerrain(Load, GroundType.ASPHALT_HOT_CARGO);
        Rest(1.5f);
        Hold(KeyCode.UpArrow, true);
        Rest(10);
        camera("5 fills a paver", new(7, 4, -9), new(0, 1, -5));
        // Tips on until no more than 0.5% is left, or 900 steps are over.
        for (int i = 0; i < 900 && bed.FillState > 0.005f; i++) Step();
        Hold(KeyCode.UpArrow, false);
        Press(KeyCode.W, 2.5f); // off the paver, on whose hopper the tail would rest
        Press(KeyCode.DownArrow, 9);
        double arrived = hopper.CurrentFillAmount, left = bed.CurrentFillAmount;
        Figures.Add($"{arrived:0.00} of {Load} m³ are in the paver");
        Check(arrived > Load * 0.9, $"the paver has {Load} m³, not {arrived:0.00}");
        // Paver and bed together may differ from the load by less than 0.03 m³.
        Check(Math.Abs(arrived + left - Load) < Load * 0.01, $"no asphalt is lost of {Load} m³: {arrived:0.00} there, {left:0.00} left");
        // Taken away so that it doesn't stand in the way of the next proof.
        paver.Object.Destroy();
        Step();
    }
}
