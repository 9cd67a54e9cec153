using System.Numerics;
using System.Text.RegularExpressions;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// What he does with his hands.
public sealed partial class DigsAsTold
{
    private const float Moment = 0.25f, SeatTurns = 8;

    private static readonly Dictionary<string, KeyCode> keys = new()
    {
        ["LeftUp"] = KeyCode.W, ["LeftDown"] = KeyCode.S, ["LeftLeft"] = KeyCode.A, ["LeftRight"] = KeyCode.D,
        ["RightUp"] = KeyCode.UpArrow, ["RightDown"] = KeyCode.DownArrow, ["RightLeft"] = KeyCode.LeftArrow,
        ["RightRight"] = KeyCode.RightArrow, ["State"] = KeyCode.Tab, ["Brake"] = KeyCode.S, ["Accelerate"] = KeyCode.W,
    };

    [GeneratedRegex(@"control_(\w+)")]
    private static partial Regex Keys { get; }

    /// <summary>Only what is on the screen counts.</summary>
    private static string Words => KrUIWindowController.Instance.overlayWindow is var banner && banner && banner.IsOpen
        ? banner.GetInChildren<NoticePlate>()!.Label.Content : "";

    private void Obey()
    {
        string words = Words;
        KeyCode[] named = [.. Keys.Matches(words).Select(static match => keys[match.Groups[1].Value])];
        if (Sign is { } sign && named.Length == 0) HoldOver(sign);
        else if (named.Length == 0) Pass(Moment);
        else if (named[0] == KeyCode.Tab)
        {
            Tap(KeyCode.Tab);
            Pass(SeatTurns);
        }
        else HoldWhile(words, named[0]); // of two, either does
    }

    /// <summary>The arrow over the last earth.</summary>
    private static Vector3? Sign => Words == KrText.Hint_lastEarth.Translate() && Scenes.FindAll<KrActionCoach>()
        .Where(static coach => coach.ParentCondition == Work).SelectMany(static coach => coach.hints)
        .First(static hint => hint.IsSpot).Goal!(Work!) is var place ? place : null;

    /// <summary>Here he has an eye on the bucket, and lowers it when it is over the place.</summary>
    private void HoldOver(Vector3 place)
    {
        const float Near = 0.25f, Beyond = 0.3f, Longest = 3;
        Vector3 way = Vector3.Normalize((place - Axis) with { Y = 0 });
        for (float t = 0; t < Longest && MathF.Abs(Aside()) > Near; t += Moment) Hold(Aside() < 0 ? KeyCode.A : KeyCode.D, Moment / 3);
        for (float t = 0; t < Longest && Ahead() < Beyond; t += Moment) Hold(KeyCode.W, Moment / 2);
        for (float t = 0; t < Longest && Ahead() > 2 * Beyond; t += Moment) Hold(KeyCode.S, Moment / 2);
        HoldWhile(Words, KeyCode.DownArrow);

        float Aside() => Vector3.Cross((Bucket.Position - Axis) with { Y = 0 }, way).Y;
        float Ahead() => Vector3.Dot(Bucket.Position - place, way);
    }

    /// <summary>A backhoe has two.</summary>
    private static Transform Bucket => KrMachineManager.CurrentMachine!.machineComponents.OfType<KrDiggingComponent>()
        .OrderBy(static bucket => bucket.isFrontLoader).First().Transform;

    /// <summary>What the arm swings about.</summary>
    private static Vector3 Axis => KrMachineManager.CurrentMachine!.machineComponents.OfType<KrMovementComponent>()
        .First(static part => part.Swings).Transform.Position;

    /// <summary>Lets go a moment after he is told something else.</summary>
    private void HoldWhile(string words, KeyCode key)
    {
        const float Longest = 5;
        Press(key);
        for (float t = 0; t < Longest && Work && Words == words; t += Moment / 4) Pass(Moment / 4);
        Pass(Moment);
        Release(key);
        Pass(Moment);
    }
}
