/*
 * Plays the earth lessons: digging up a cone, pushing a hill flat, and shaving and rolling a
 * green. MovePart sets the joints or the blade as the mission asks, and the work that follows is
 * repeated until its task is done. The type given to PushAll names the task that the pushing is
 * for.
 */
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
        // MovePart returns once the task has changed, so each round moves one joint, and the loop
        // ends when no joint is asked for.
        while (Task<KrConditionMovementComponentState>() is var joint && joint)
            MovePart(KeyOf(joint));
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        Pass(1);
        See("4 hole");
        Vector3 way = OnSite(0, 3) - Machine.GetPosition();
        // The load goes as far from the machine as the cone lies, but 75 degrees round to the
        // side, clear of the hole.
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

    private void PushTheHill()
    {
        See("2 crust");
        RipAll();
        HearOut("3 molehill");
        // MovePart reads the task at once, so the blade's task has to be there before it is
        // called.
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
