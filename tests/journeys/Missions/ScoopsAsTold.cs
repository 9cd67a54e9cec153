using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Somebody who has never sat in a loader takes its lesson. He holds the keys that the hints name, steers to their signs, and does nothing
/// else: the heap is moved, and the truck gets its load.
/// </summary>
public class ScoopsAsTold : MissionJourney
{
    private const string Lesson = "Tutorial_75x50_Loader_01";

    private const float MostMinutes = 6, Moment = 0.1f;

    /// <summary>Seconds from a hint's change until he does something else.</summary>
    private const float Reacts = 0.25f;

    private readonly HashSet<KeyCode> held = [];
    private readonly HashSet<string> seen = [];

    /// <summary>One steers in bends, the other turns on the spot.</summary>
    public override IEnumerable<string> Cases => [nameof(TREVA_W32_CompactWheelLoader), nameof(Kobbin_S55_SkidSteerLoader)];

    protected override bool IsInOpenWorld => true;

    private static KrMachine Loader => KrMachineManager.CurrentMachine!;

    protected override void Play()
    {
        TakeLesson(Enum.Parse<KrMachine.MachineID>(Case));
        Work();
    }

    /// <summary>Does what the lesson asks for, which has begun in a longer journey.</summary>
    internal void WorkIn(Journey longer)
    {
        Join(longer);
        Work();
    }

    private void Work()
    {
        WorkUntil(static () => KrUIManager.ActiveWindow, "one bucket");
        HearOut("truck");
        Until(static () => !IsAt(Lesson, 0), "the truck comes", 30);
        WorkUntil(static () => !Task<KrConditionMachineFill>(), "the truck's load");
    }

    protected void WorkUntil(Func<bool> isDone, string what)
    {
        Until(() => !isDone(), $"{what} is next", 20);
        string told = "";
        double begun = Played, toldAt = begun;
        while (!isDone())
        {
            Check(Played < begun + MostMinutes * 60, $"{what} is moved in {MostMinutes} minutes");
            if (Words != told)
            {
                told = Words;
                toldAt = Played;
                Console.WriteLine($"{Played - begun,5:0} s {told}");
            }
            LookOn(told);
            if (Played >= toldAt + Reacts) Hold(KeysFor(told));
            Pass(Moment);
        }
        Hold([]);
        Console.WriteLine($"{what}: {(Played - begun) / 60:0.0} minutes");
    }

    /// <summary>He looks at the picture in each moment of his work; here, whether each hint can be read.</summary>
    protected virtual void LookOn(string told)
    {
        if (told != "" && seen.Add(told)) See($"{seen.Count}");
    }

    /// <summary>Where he sees a sign, he steers to it, and takes bends slowly.</summary>
    private static HashSet<KeyCode> KeysFor(string words)
    {
        const float Fast = 9, Bend = 0.4f, Aside = 0.12f, Near = 9, There = 3; // km/h, radians and metres
        HashSet<KeyCode> named = [.. ControlsIn(words).Select(ControlIcons.KeyFor)];
        if (!named.Contains(KeyCode.W) || FindSign() is not { } sign) return named;
        Transform front = Loader.GetInChildren<KrFlattenComponent>()!.movementComponent!.Transform; // it bends in the middle
        Vector3 way = (sign - Loader.GetPosition()) with { Y = 0 };
        float angle = MathF.Atan2(Vector3.Dot(way, front.Right), Vector3.Dot(way, Vector3.Cross(front.Right, Vector3.UnitY)));
        if (Loader.CurrentSpeed > Fast && (MathF.Abs(angle) > Bend || way.Length() < Near)) named.Remove(KeyCode.W);
        if (MathF.Abs(angle) > Aside && way.Length() > There) named.Add(angle > 0 ? KeyCode.D : KeyCode.A);
        return named;
    }

    private static Vector3? FindSign()
    {
        foreach (KrActionCoach coach in Scenes.FindAll<KrActionCoach>())
            if (coach.Transform.ChildCount > 0) return coach.Transform.GetChild(0).Position;
        return null;
    }

    private void Hold(HashSet<KeyCode> named)
    {
        foreach (KeyCode key in held.Except(named)) Release(key);
        foreach (KeyCode key in named.Except(held)) Press(key);
        held.Clear();
        held.UnionWith(named);
    }
}
