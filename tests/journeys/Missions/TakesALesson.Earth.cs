using System.Numerics;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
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
        See("2 boom");
        MovePart(KeyCode.DownArrow);
        MovePart(KeyCode.W);
        See("3 bucket");
        MovePart(KeyCode.RightArrow);
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        Pass(1);
        See("4 hole");
        var driver = new DiggerDriver(Machine, Step);
        var tried = new List<Vector3>();
        Vector3 middle = OnSite(0, 3), way = middle - Machine.GetPosition();
        Vector3 aside = Machine.GetPosition() + Vector3.Transform(way, Turn.Euler(0, -75, 0));
        for (int i = 1; Task<KrConditionDigging>() is { } hole; i++)
        {
            Check(i <= MostBuckets, $"{MostBuckets} buckets are enough for the hole, not for {hole.Progress:0.00} of it");
            Vector3 place = HighestPart(hole, tried);
            driver.Bite(place);
            Console.WriteLine($"bucket {i}: {driver.FillState:0.00} full, hole {hole.Progress:0.00}, {Clock.Now:0} s");
            if (driver.FillState < 0.2f) tried.Add(place);
            else tried.Clear();
            if (i == 2) See("5 digs");
            if (Task<KrConditionDigging>()) driver.Drop(aside);
        }
        See("6 cone");
    }

    private void MoveTheHeap()
    {
        const int MostLoads = 14;
        See("2 heap");
        Vector3 heap = OnSite(9, 8), to = OnSite(-9, 5);
        var driver = new LoaderDriver(Machine, Step);
        driver.TakeFrom(heap, Heading(0));
        Console.WriteLine($"{driver.FillState:0.00} full, {Clock.Now:0} s");
        See("3 loaded");
        Until(static () => Task<KrConditionMachineTrigger>(), "the load can be carried");
        driver.Go(OnSite(-9, -18), Heading(0));
        driver.TipAt(to, Heading(0), 0.35f);
        HearOut("4 truck");
        Pass(1);
        KrMachine truck = KrMachineManager.Instance.GetMachine(Ostrin_T66_Dumper6x4)!;
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        for (int i = 1; Mission && Task<KrConditionMachineFill>(); i++)
        {
            Check(i <= MostLoads, $"{MostLoads} buckets are enough for the truck");
            driver.Go(OnSite(9, -20), Heading(0));
            driver.TakeFrom(heap + new Vector3(i % 3 - 1, 0, 0), Heading(0));
            driver.Go(OnSite(-1, -20), Heading(0));
            Vector3 middle = bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2);
            if (i == 1) See("5 to the truck");
            driver.TipAt(middle, Heading(0), 1);
            Console.WriteLine($"load {i}: the truck has {bed.CurrentFillAmount:0.0} m³, {Clock.Now:0} s");
            if (i == 1) See("6 loads");
        }
    }

    private void PushTheHill()
    {
        KrRipComponent ripper = Machine.GetInChildren<KrRipComponent>()!;
        See("2 crust");
        ChooseByKeys(KrText.toggleRipper);
        Until(static () => Task<KrConditionRipping>(), "the ground can be ripped", 5);
        var driver = new GroundDriver(Machine, Step, Mission!.Transform) { Overrun = 5 };
        Pass(2);
        bool isRipped = driver.Work(new Rect(-13, -1, 6, 10), 1.6f, static () => !Task<KrConditionRipping>());
        See("3 ripped");
        Check(isRipped, "the crust is torn up");
        ChooseByKeys(KrText.toggleRipper);
        HearOut("4 molehill");
        Follow(OnSite(-3, -16).OnMap(), OnSite(8, -9).OnMap());
        Until(static () => Task<KrConditionMovementComponentState>(), "the blade is next");
        MovePart(KeyCode.DownArrow);
        Until(static () => Task<KrConditionFlatten>(), "the hill can be pushed", 5);
        See("5 blade");
        bool isFlat = driver.Work(new Rect(5, -3.5f, 6, 15), 3, static () => !Task<KrConditionFlatten>(), () => driver.Lower(true),
            () => driver.Lower(false));
        See("6 flat");
        Check(isFlat, "the hill is in its hole");
    }

    private void ShaveTheGreen()
    {
        var green = new Rect(-2.5f, -4, 5, 16);
        See("2 bumps");
        MovePart(KeyCode.DownArrow);
        Until(static () => Task<KrConditionTerrainSculpting>(), "the green can be shaved", 5);
        var driver = new GroundDriver(Machine, Step, Mission!.Transform) { RunUp = 9, Overrun = 2 };
        bool isFlat = driver.Work(green, 3.2f, static () => !Task<KrConditionTerrainSculpting>(), () => driver.Lower(true),
            () => driver.Lower(false));
        See("3 flat");
        Check(isFlat, "the green is flat");
        HearOut("4 roller");
        ChooseByKeys(KrText.toggleCompacting);
        Until(static () => Task<KrConditionCompacting>(), "the green can be rolled", 5);
        driver = new GroundDriver(Machine, Step, Mission!.Transform) { Overrun = 3 };
        bool isFirm = driver.Work(green, 2, static () => !Task<KrConditionCompacting>());
        See("5 firm");
        Check(isFirm, "the green is firm");
    }
}
