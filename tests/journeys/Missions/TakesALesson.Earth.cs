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
        See("2 boom");
        while (Task<KrConditionMovementComponentState>() is var joint && joint)
            MovePart(KeyOf(joint));
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        Pass(1);
        See("4 hole");
        Vector3 way = OnSite(0, 3) - Machine.GetPosition();
        Vector3 aside = Machine.GetPosition() + Vector3.Transform(way, Turn.Euler(0, -75, 0));
        DigUntil(static () => !Task<KrConditionDigging>(), aside, MostBuckets, bucket =>
        {
            if (bucket == 2) See("5 digs");
        });
        if (Task<KrConditionMachineFill>()) new DiggerDriver(Machine, Step).Drop(aside); // the last load
        See("6 cone");
    }

    /// <summary>Boom, stick or bucket of an excavator or a backhoe.</summary>
    internal static KeyCode KeyOf(KrConditionMovementComponentState joint) => joint.part.componentID switch
    {
        20 or 41 => KeyCode.UpArrow,
        30 or 42 => KeyCode.W,
        _ => KeyCode.RightArrow,
    };

    private void MoveTheHeap()
    {
        const int MostLoads = 14;
        See("2 heap");
        Vector3 heap = OnSite(9, 8), to = OnSite(-9, 5);
        var driver = new LoaderDriver(Machine, Step) { See = name => See(name) };
        driver.TakeFrom(heap, Heading(0));
        Console.WriteLine($"{driver.FillState:0.00} full, {Clock.Now:0} s");
        See("3 loaded");
        Until(static () => Task<KrConditionMachineTrigger>(), "the load can be carried");
        ShiftTo(driver, -9);
        driver.TipAt(to, Heading(0), 0.35f);
        HearOut("4 truck");
        Pass(1);
        KrMachine truck = KrMachineManager.Instance.GetMachine(Ostrin_T66_Dumper6x4)!;
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        for (int i = 1; Mission && Task<KrConditionMachineFill>(); i++)
        {
            Check(i <= MostLoads, $"{MostLoads} buckets are enough for the truck");
            ShiftTo(driver, 9);
            driver.TakeFrom(heap + new Vector3(i % 3 - 1, 0, 0), Heading(0));
            ShiftTo(driver, -1);
            // Nearer than the bed's middle: the wheels don't touch the truck.
            Vector3 place = bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2) - Mission.Transform.Forward * 1.1f;
            if (i == 1) See("5 to the truck");
            driver.TipAt(place, Heading(0), 1);
            Console.WriteLine($"load {i}: the truck has {bed.CurrentFillAmount:0.0} m³, {Clock.Now:0} s");
            if (i == 1) See("6 loads");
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
        See("2 crust");
        RipAll();
        HearOut("3 molehill");
        Until(static () => Task<KrConditionMovementComponentState>(), "the blade is next");
        See("4 hill");
        MovePart(KeyCode.DownArrow);
        PushAll<KrConditionFlatten>();
        See("5 flat");
    }

    private void ShaveTheGreen()
    {
        See("2 bumps");
        MovePart(KeyCode.DownArrow);
        PushAll<KrConditionTerrainSculpting>();
        See("3 flat");
        HearOut("4 roller");
        Pass(1);
        RollAll();
        See("5 firm");
    }
}
