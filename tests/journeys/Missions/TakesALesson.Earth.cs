using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Lessons with earth.
public sealed partial class TakesALesson
{
    private void DigUpTheCone()
    {
        const int MostBuckets = 16;
        SwitchTo(KrMachineState.Function1);
        Until(static () => Task<KrConditionMovementComponentState>(), "the joints are next", 20);
        Pass(1);
        Watch("2 boom");
        while (Task<KrConditionMovementComponentState>() is var joint && joint)
            MovePart(joint.part.componentID switch
            {
                20 or 41 => KeyCode.UpArrow,
                30 or 42 => KeyCode.W,
                _ => KeyCode.RightArrow,
            });
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        Pass(1);
        Watch("4 hole");
        var driver = new DiggerDriver(Machine, Step);
        var tried = new List<Vector3>();
        Vector3 middle = OnSite(0, 3), way = middle - Machine.GetPosition();
        Vector3 aside = Machine.GetPosition() + Vector3.Transform(way, Turn.Euler(0, -75, 0));
        for (int i = 1; Task<KrConditionDigging>() is var hole && hole; i++)
        {
            Check(i <= MostBuckets, $"{MostBuckets} buckets are enough for the hole, not for {hole.Progress:0.00} of it");
            Vector3 place = HighestPart(hole, tried);
            driver.Bite(place);
            Console.WriteLine($"bucket {i}: {driver.FillState:0.00} full, hole {hole.Progress:0.00}, {Clock.Now:0} s");
            if (driver.FillState < 0.2f) tried.Add(place);
            else tried.Clear();
            if (i == 2) Watch("5 digs");
            if (Task<KrConditionDigging>()) driver.Drop(aside);
        }
        Watch("6 cone");
    }

    private void MoveTheHeap()
    {
        const int MostLoads = 14;
        Watch("2 heap");
        Vector3 heap = OnSite(9, 8), to = OnSite(-9, 5);
        var driver = new LoaderDriver(Machine, Step);
        driver.TakeFrom(heap, Heading(0));
        Console.WriteLine($"{driver.FillState:0.00} full, {Clock.Now:0} s");
        Watch("3 loaded");
        Until(static () => Task<KrConditionMachineTrigger>(), "the load can be carried");
        ShiftTo(driver, -9);
        driver.TipAt(to, Heading(0), 0.35f);
        HearOut(name + "4 truck");
        Pass(1);
        KrMachine truck = KrMachineManager.Instance.GetMachine(Ostrin_T66_Dumper6x4)!;
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        for (int i = 1; Mission && Task<KrConditionMachineFill>(); i++)
        {
            Check(i <= MostLoads, $"{MostLoads} buckets are enough for the truck");
            ShiftTo(driver, 9);
            driver.TakeFrom(heap + new Vector3(i % 3 - 1, 0, 0), Heading(0));
            ShiftTo(driver, -1);
            Vector3 middle = bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2);
            if (i == 1) Watch("5 to the truck");
            driver.TipAt(middle, Heading(0), 1);
            Console.WriteLine($"load {i}: the truck has {bed.CurrentFillAmount:0.0} m³, {Clock.Now:0} s");
            if (i == 1) Watch("6 loads");
        }
    }

    /// <summary>Goes to and fro until it stands on another line that leads away from the street.</summary>
    private static void ShiftTo(YardDriver driver, float right)
    {
        const float Front = -9, Back = -21, Most = 4.5f;
        float now = Mission!.Transform.ToLocalPoint(Machine.GetPosition()).X;
        for (bool isBack = true; MathF.Abs(right - now) > 0.3f || isBack; isBack = !isBack)
        {
            now += Math.Clamp(right - now, -Most, Most);
            driver.Go(OnSite(now, isBack ? Back : Front), Heading(0));
        }
    }

    private void PushTheHill()
    {
        Watch("2 crust");
        RipAll();
        HearOut(name + "3 molehill");
        Until(static () => Task<KrConditionMovementComponentState>(), "the blade is next");
        Watch("4 hill");
        MovePart(KeyCode.DownArrow);
        PushAll<KrConditionFlatten>();
        Watch("5 flat");
    }

    private void ShaveTheGreen()
    {
        Watch("2 bumps");
        MovePart(KeyCode.DownArrow);
        PushAll<KrConditionTerrainSculpting>();
        Watch("3 flat");
        HearOut(name + "4 roller");
        Pass(1);
        RollAll();
        Watch("5 firm");
    }
}
