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
    private const float Moment = 0.25f, SeatTurns = 8, Longest = 5;

    /// <summary>Seconds that he needs to see that a hint has gone.</summary>
    private const float Quick = 0.25f, Slow = 0.5f;

    /// <summary>Seconds for which he holds a key that moves something "a little".</summary>
    private const float Little = 0.4f;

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
        if (named.Length == 0) Pass(Moment);
        else if (named[0] == KeyCode.Tab)
        {
            Tap(KeyCode.Tab);
            Pass(SeatTurns);
        }
        else if (IsLittle)
        {
            Hold(named[0], Little);
            Pass(2 * Moment);
        }
        else HoldWhile(words, named[0]); // of two, either does
    }

    private static bool IsLittle => Words.StartsWith(Beginning(KrText.Hint_swingABit)) || Words.StartsWith(Beginning(KrText.Hint_tiltABit));

    private static string Beginning(KrText text) => text.Translate().Split('{')[0];

    /// <summary>Lets go a moment after he is told something else.</summary>
    private void HoldWhile(string words, KeyCode key)
    {
        Press(key);
        for (float t = 0; t < Longest && Work && Words == words; t += Moment / 4) Pass(Moment / 4);
        Pass(HasSlowHands ? Slow : Quick);
        Release(key);
        Pass(Moment);
    }
}
