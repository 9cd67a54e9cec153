/*
 * Has a milling, paving or rolling machine treat a short strip of road in a single forward pass.
 * The mode of its tool decides which state Lay gives the strip, which entries of the ring menu
 * start and stop the work, and whether a hopper is filled and its use checked. Show compares the
 * working width before the work begins, drives until the strip is nearly done or the tool stops,
 * and removes the road at the end.
 */
using System.Numerics;
using Kr.Content.Roads;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Roads;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

/// <summary>Mills, paves or rolls a strip of road in one pass.</summary>
public sealed class WorksOnARoad(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>
    /// The strip is narrower than the smallest promised width, 1.6 m, so one pass can cover it.
    /// </summary>
    private const float Strip = 1.4f, Length = 10, Hopper = 8;

    /// <summary>Metres that are worked in one pass.</summary>
    private static readonly Dictionary<KrMachine.MachineID, float> promised = new()
    {
        [KrMachine.MachineID.Pelgar_F60_AsphaltPaver] = 3,
        [KrMachine.MachineID.Ostrin_P55_AsphaltPaver] = 4.5f,
        [KrMachine.MachineID.Loeven_P20_AsphaltPaver] = 6.2f,
        [KrMachine.MachineID.Pelgar_K20_ColdPlaner] = 1.6f,
        [KrMachine.MachineID.Ostrin_K62_ColdPlaner] = 2.1f,
        [KrMachine.MachineID.Rimstad_K21_ColdPlaner] = 3.1f,
        [KrMachine.MachineID.Pelgar_R14_AsphaltCompactor] = 1.6f,
        [KrMachine.MachineID.Ostrin_R44_Roller] = 1.9f,
        [KrMachine.MachineID.Quist_RPlus_AsphaltCompactor] = 2.2f,
    };

    /// <summary>
    /// May hold null despite the operator: IsMeant turns away machines without the component, and
    /// Show relies on that.
    /// </summary>
    private readonly KrRoadPaveComponent tool = machine.GetInChildren<KrRoadPaveComponent>()!;

    protected override bool IsMeant => tool;

    protected override void Show(Camera camera)
    {
        float width = PromiseOf(Machine, promised);
        SiteField.Put(Machine, 8, Rest);
        KrRoadParent road = Lay(SiteField.On(0, 26));
        // Comes before the width is read, so that the markers are those of the extended screed.
        if (tool.HasPrerequisiteComponents && !tool.PrerequisitesComplied) Widen();
        // Markers from -1.5 to 1.5 give a width of 3.
        CheckFigure(width,
            tool.paveMarker.Max(static mark => mark.X) - tool.paveMarker.Min(static mark => mark.X), "the width that it works");
        KrBulkCargoComponent? hopper = tool.currentMode == KrRoadVertexState.Paved ? Machine.GetInChildren<KrBulkCargoComponent>() : null;
        if (hopper) Fill(hopper);

        RingMenu.Choose(Start, Step);
        Check(tool.PavingActive, "it begins to work");
        Hold(KeyCode.W, true);
        // Ends at 98%, when the tool stops by itself, or after 5400 steps; the check below accepts
        // anything over 95%.
        for (int i = 0; i < 5400 && road.State < 0.98f && tool.PavingActive; i++) Step();
        camera("5 works", new(-6, 4, -7), new(0, 0.4f, 0));
        Hold(KeyCode.W, false);
        Check(road.State > 0.95f, $"all of the strip is done in one pass, not {road.State:0%}");
        if (hopper) CheckBooks(hopper, road);
        if (tool.PavingActive) RingMenu.Choose(Stop, Step);
        Rest(2);
        road.Object.Destroy();
        Step();
    }

    private Function Start => tool.currentMode switch
    {
        KrRoadVertexState.Sand => Function.Machine_ActivateMilling,
        KrRoadVertexState.Compacted => Function.Machine_ActivateAshpaltCompacting,
        _ => Function.Machine_ActivatePaving,
    };

    private Function Stop => tool.currentMode switch
    {
        KrRoadVertexState.Sand => Function.Machine_DeactivateMilling,
        KrRoadVertexState.Compacted => Function.Machine_DeactivateAshpaltCompacting,
        _ => Function.Machine_DeactivatePaving,
    };

    /// <summary>A strip that needs this machine next.</summary>
    private KrRoadParent Lay(Vector3 middle)
    {
        SceneObject section = Resources.Create(RoadTemplates.Section(Strip, Length), middle + new Vector3(0, RoadTemplates.Rise, 0))!;
        KrRoadParent road = section.Add<KrRoadParent>(made =>
        {
            // The strip starts in the state that the tool works on: Compacted for milling to Sand,
            // Paved for rolling to Compacted, Sand for paving.
            made.startState = tool.currentMode switch
            {
                KrRoadVertexState.Sand => KrRoadVertexState.Compacted,
                KrRoadVertexState.Compacted => KrRoadVertexState.Paved,
                _ => KrRoadVertexState.Sand,
            };
            made.targetState = tool.currentMode;
        });
        // Called once the start and target states are set.
        road.InitRoadParent(null);
        return road;
    }

    private void Widen()
    {
        RingMenu.Choose(Function.Machine_ExtendPrerequisiteComponents, Step);
        for (int i = 0; i < 1200 && !tool.PrerequisitesComplied; i++) Step();
        Check(tool.PrerequisitesComplied, "its screed is wide");
    }

    private void Fill(KrBulkCargoComponent hopper)
    {
        CheckFigure(Hopper, hopper.fillAmount, "its hopper");
        hopper.FillState = 1;
        Rest(0.5f);
    }

    private void CheckBooks(KrBulkCargoComponent hopper, KrRoadParent road)
    {
        // Fill has set the hopper to 1, so what is missing from 1 has been used. With 0.5 laid the
        // two numbers may differ by less than 0.005; with nothing laid the check fails.
        float laid = road.CubicVolume * road.State, lost = 1 - hopper.FillState;
        Check(MathF.Abs(laid - lost) < 0.01f * laid, $"{lost:0.0000} of the hopper are gone, and {laid:0.0000} lie on the road");
        Figures.Add($"{lost:0.000} of its hopper for {laid:0.000} on the road");
    }
}
