using System.Text.RegularExpressions;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

// Lessons, and somebody who does in them what the hints say.
public abstract partial class MissionJourney
{
    /// <summary>Takes the lesson of a machine in a company that has done its first missions, and hears what it begins with.</summary>
    protected void TakeLesson(KrMachine.MachineID machine)
    {
        FoundCompany(5, FirstFour);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        BeginLesson(machine);
        HearOut("lesson");
    }

    protected void BeginLesson(KrMachine.MachineID machine)
    {
        Check(KrMissionManager.StartTutorial(machine, null), "the lesson begins");
        AwaitMission();
    }

    /// <summary>The controls that a hint shows, in its order.</summary>
    protected static string[] ControlsIn(string hint) => [.. ControlMark.Matches(hint).Select(static match => match.Groups[1].Value)];

    /// <summary>The hint with the names of its controls in place of their pictures.</summary>
    protected static string Readable(string hint) => ControlMark.Replace(hint, "$1");

    [GeneratedRegex(@"control_(\w+)")]
    private static partial Regex ControlMark { get; }
}
