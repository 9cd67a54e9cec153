/*
 * Checks that a tipping bed holds what is promised and that its earth reaches the field. Show
 * fills the bed, notes the volume of the field's ground, and holds the tipping key while the bed
 * empties, driving on when the flow stalls. The gain in ground volume is then compared with the
 * load, so the first volume has to be read before the tipping begins.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Tips a full load of earth onto the field: all of it arrives there.</summary>
public sealed class TipsItsBed(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>Share of the earth that may go astray.</summary>
    private const double Spilt = 0.01;

    /// <summary>Cubic metres that the bed holds.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.DROVIK_VS_D31_DumperCrane] = 6,
        [KrMachine.MachineID.Ostrin_T66_Dumper6x4] = 10,
        [KrMachine.MachineID.DROVIK_VS_P33_Dumper] = 13,
        [KrMachine.MachineID.CV_K88_Dumper] = 16,
        [KrMachine.MachineID.Torrick_Ridge_Sundrel_Dumper] = 20,
        [KrMachine.MachineID.Velk_A40_ArticulatedTruck] = 25,
        [KrMachine.MachineID.Ostrin_A45_ArticulatedTruck] = 30,
        [KrMachine.MachineID.KR_SemiTrailer_Halfpipe] = 20,
        [KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe] = 26,
    };

    protected override bool IsMeant => Tips(GroundType.SOIL_CARGO);

    protected override void Show(Camera camera)
    {
        KrBulkCargoComponent bed = TippingBed!;
        PackUp();
        CheckFigure(PromiseOf(Tried, promised), bed.fillAmount, "its bed");
        // When the machine tried is not the one that is driven, the start lies 8 m farther north.
        SiteField.Put(Machine, Tried == Machine ? 22 : 30, Rest);
        bed.FillState = 1;
        Rest(3);
        camera("5 loaded", new(8, 4, 6), new(0, 1.2f, -1));
        double load = bed.CurrentFillAmount * KrSkillSystem.SkillProperties.GetEarthCapacityFactor(), before = SiteField.Volume;
        Hold(KeyCode.UpArrow, true);
        for (int i = 0; i < 40 && bed.FillState > 0.01f; i++)
        {
            // From the fourth round on, a round that empties less than 3% of the bed makes the
            // machine drive forward; UpArrow stays held meanwhile.
            float left = bed.FillState;
            Rest(2);
            if (left - bed.FillState < 0.03f && i > 2) Press(KeyCode.W, 1.2f); // the heap has reached the bed
        }
        Hold(KeyCode.UpArrow, false);
        camera("6 tips", new(9, 4, -9), new(0, 1.6f, -3));
        Check(bed.FillState < 0.02f, $"its bed is empty, not at {bed.FillState:0%}");
        Rest(2);
        double arrived = SiteField.Volume - before;
        // For 10 m³ the difference must stay below 0.1 + 0.02 = 0.12 m³; the fixed part keeps the
        // limit from getting too tight for small loads.
        Check(Math.Abs(arrived - load) < load * Spilt + 0.02, $"{load:0.00} m³ arrive, not {arrived:0.00}");
        Press(KeyCode.DownArrow, 8);
        Figures.Add($"{arrived:0.00} of {load:0.00} m³ arrive");
    }
}
