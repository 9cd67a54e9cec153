namespace Kr.Mission;

/// <summary>A note that authors leave in a mission's template.</summary>
public sealed class KrMissionEditorNoteData
{
    [Unused] public Vector2 position, size;
    [Unused] public string text = "", structureObjectUID = "", headerText = "";
    [Unused] public List<string> checkItems = [];
    [Unused] public List<bool> checkValue = [];
    [Unused] public Color headerColor;
}
