using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Work with concrete, and piles.
public sealed partial class PlaysByHand
{
    /// <summary>Metres over the ground to which a mixer's chute pours.</summary>
    private const float HighestOfAChute = 0.6f;

    private static string Plant => Mission!.metaData.evoStages.Contains(KrEVOStage.EVO3) ? "GravelPlantEVO3" : "GravelPlantEVO2";

    private void Pour(KrConditionConcrete task)
    {
        Vector3 middle = Mission!.Transform.ToLocalPoint(task.Forms[0].progressPosition);
        if (middle.Y > HighestOfAChute) Pump(task);
        else PourByChute(middle);
    }

    private void PourByChute(Vector3 middle)
    {
        Take(DROVIK_VS_C90_ConcreteMixer);
        if (Machine.concreteGatherer!.FillState < 0.9f)
        {
            BringTo(Plant);
            FillDrum(Plant);
        }
        BackUpTo(middle.X - 0.6f, middle.Z - 0.8f);
        See("at the boards");
        PourAll();
    }

    /// <summary>The pump stands in the street, and its boom reaches over the site.</summary>
    private void Pump(KrConditionConcrete task)
    {
        const int MostMoves = 40;
        KrMachine pump = Take(DROVIK_VS_41M_ConcretePump);
        if (pump.concreteGatherer!.FillState < 0.9f)
        {
            BringTo(Plant);
            FillDrum(Plant);
            BringTo(Mission!.location!);
        }
        SwitchTo(KrMachineState.Function1);
        Until(() => pump.isStabilized, "the pump stands on its legs", 40);
        Pass(2);
        var driver = new PumpDriver(pump, Step);
        driver.Unfold();
        KrConcretePouringComponent outlet = pump.concretePouringComponents[0];
        MeshRenderer form = task.Forms[0].Object.Get<MeshRenderer>()!;
        Bounds slab = form.WorldBounds;
        driver.GoOver(slab.Center);
        See("hose");
        for (int i = 0; i < MostMoves && IsOn(task); i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            driver.GoOver(slab.Center + new Vector3(sin * slab.Size.X * 0.32f, 0, cos * slab.Size.Z * 0.32f), 15);
            if (IsOn(task) && !outlet.IsPouring && outlet.IsOverConcrete) ChooseByKeys(KrText.toggleConcretePouring);
            Pass(3);
            if (i % 5 == 0) Console.WriteLine($"hose {i}: form {(IsOn(task) ? task.Forms[0].State : 1):0.00}");
        }
        Check(!IsOn(task), "the boards are full");
    }

    private void Drill(KrConditionDrilling hole) => throw new JourneyException("nobody has drilled yet");

    private void Rebuild(KrConditionRoadWorks road) => throw new JourneyException("nobody has rebuilt a road yet");
}
