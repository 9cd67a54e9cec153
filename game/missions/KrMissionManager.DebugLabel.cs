/*
 * Builds one line of text from the running mission, its step and its conditions, and shows it in
 * development and closed beta builds only. Conditions enter and leave by uid in a shared list, and
 * a change to that list rebuilds the condition text and then the whole line.
 */
using Kr.UI;

namespace Kr.Mission;

// A line for the makers of the game: which mission, step and conditions run now.
public partial class KrMissionManager
{
    public void UpdateDebugLabel()
    {
        if (!KrAdministration.DevelopmentBuild && !KrAdministration.ClosedBeta) return;
        string[] parts = [currentMissionInfo, currentSubmissionInfo, currentConditionInfo];
        // The mission's part stays even when empty; later empty parts drop out, so "a", "", "c"
        // gives "a | c".
        KrUIWindowController.SetMissionInfo(string.Join(" | ", parts.Where(static (part, index) => index == 0 || part.Length > 0)));
    }

    public void AddConditionDebugInfo(string uid)
    {
        if (currentConditionInfoList.Contains(uid)) return;
        currentConditionInfoList.Add(uid);
        ShowConditions();
    }

    public void RemoveConditionDebugInfo(string uid)
    {
        if (currentConditionInfoList.Remove(uid)) ShowConditions();
    }

    public void CleaConditionDebugInfo()
    {
        if (currentConditionInfoList.Count == 0) return;
        currentConditionInfoList.Clear();
        ShowConditions();
    }

    private void ShowConditions()
    {
        currentConditionInfo = string.Join(", ", currentConditionInfoList);
        UpdateDebugLabel();
    }
}
