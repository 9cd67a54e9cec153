/*
 * Fills the game's own notice plate with each hint in each available language and counts the lines
 * that its label needs. Hints are the KrText values whose names match Hint. Those that are too
 * long are gathered and reported together at the end, so one run shows them all.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Kr;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

/// <summary>Hints are read while one drives or works: in each language, two lines are enough for them.</summary>
public sealed partial class ReadsTheHints : Journey
{
    private const int MostLines = 2;

    protected override void Play()
    {
        TakeTheSeat();
        // One hint is enough to open the window; its plate is then refilled for the others.
        KrUIWindowController.ShowOverlayWindow(KrText.Hint_bite);
        Pass(0.6f);
        NoticePlate plate = KrUIWindowController.Instance.overlayWindow.GetInChildren<NoticePlate>()!;
        KrText[] hints = [.. Enum.GetValues<KrText>().Where(static text => Hint.IsMatch(text.ToString()))];
        var faults = new List<string>();
        foreach (CultureInfo language in KrTextManager.availableLanguages.ToArray())
        {
            KrTextManager.ChangeLanguage(language);
            foreach (KrText hint in hints)
            {
                plate.Fill(hint.Translate(KrUIText.ReplaceIconTag("{KEY.LeftRight} {KEY.RightUp}")));
                // Gives the label time to be laid out before its lines are counted.
                Steps(2);
                if (plate.Label.LineCount > MostLines) faults.Add($"{language.Name}, {hint}: {plate.Label.LineCount} lines");
            }
            See(language.Name);
        }
        // The count guards against an empty test: if names changed and the pattern matched few of
        // them, no faults would be found.
        Check(hints.Length > 100 && faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Goes by the start of the name: Hint_bite matches, hud_StopFirst doesn't.
    /// </summary>
    [GeneratedRegex("^(Hint|Crane|Drill|Straps|Bucket|Loader|Tool)_")]
    private static partial Regex Hint { get; }
}
