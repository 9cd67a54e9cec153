/*
 * Builds the text that SendReport hands to the player's mail program: questions with room for
 * answers, then facts about the game and the device. The language is looked up for each mail and
 * picks both the question list and the spacing in RoomAfter. That spacing goes by a question's
 * index, so whoever adds or reorders questions must adapt it too.
 */
using System.Text;
using Kr.Localization;

namespace Kr;

// What the prepared mail asks the player.
public static partial class KrBugReporter
{
    private const string Break = "\r\n";

    private static readonly string[] questions =
    [
        "Please fill out:", "What happened?", "What did you expect to happen?", "What did you do before the problem occured?",
        "Is the problem reproducible?", "Can you add any other information about the problem?",
    ];

    private static readonly string[] germanQuestions =
    [
        "Bitte ausfüllen:", "Was ist passiert?", "Welches Verhalten hättest du erwartet?",
        "Was hast du vor dem Fehler gemacht? Tritt er immer wieder auf?", "Ist der Fehler reproduzierbar?",
        "Kannst du noch irgendwelche weiteren Informationen geben?",
    ];

    /// <summary>
    /// Without a current language the comparison is with null and gives false, so the questions are
    /// English.
    /// </summary>
    private static bool IsGerman => KrTextManager.currentLanguage?.TwoLetterISOLanguageName == "de";

    public static string GetMailSubject() => "";

    /// <summary>The mail as plain text.</summary>
    public static string GetMailBodyAndroid()
    {
        var text = new StringBuilder();
        string[] asked = IsGerman ? germanQuestions : questions;
        for (int i = 0; i < asked.Length; i++) text.Append(asked[i]).Append(RoomAfter(i));
        text.Append("\nAdditional Information: ");
        foreach (string line in DescribeAll()) text.Append('\n').Append(line);
        return text.ToString();
    }

    /// <summary>The same with the questions in bold type, for mail programs that show pages.</summary>
    [Unused]
    public static string GetMailBody()
    {
        var text = new StringBuilder();
        string[] asked = IsGerman ? germanQuestions : questions;
        // RoomAfter counts in line breaks of plain text, which a page would show as mere space, so
        // each one becomes a tag.
        for (int i = 0; i < asked.Length; i++) text.Append($"<b>{asked[i]}</b>").Append(RoomAfter(i).Replace(Break, "<br>"));
        text.Append("<br>Additional Information: ");
        foreach (string line in DescribeAll()) text.Append("<br>").Append(line);
        return text.ToString();
    }

    /// <summary>Empty lines for the answer.</summary>
    private static string RoomAfter(int question)
    {
        // The first break only ends the question's own line: the English heading gets 2 breaks and
        // thus one empty line, a later question 5 breaks and four empty lines. In German the first
        // two entries get 4 breaks, the rest 5.
        int lines = IsGerman ? question < 2 ? 4 : 5 : question == 0 ? 2 : 5;
        return string.Concat(Enumerable.Repeat(Break, lines));
    }

    /// <summary>
    /// DescribeGame makes a new list at each call, so the lines added here don't turn up in
    /// AdvancedInformation.txt.
    /// </summary>
    private static List<string> DescribeAll()
    {
        List<string> lines = DescribeGame();
        lines.Add("Device Model: " + KrDeviceSpecs.deviceModel);
        lines.Add("Build: " + typeof(KrBugReporter).Module.ModuleVersionId);
        lines.Add("BundleID: " + AppDomain.CurrentDomain.FriendlyName);
        lines.Add($"BundleID: {AppDomain.CurrentDomain.FriendlyName}_1");
        return lines;
    }
}
