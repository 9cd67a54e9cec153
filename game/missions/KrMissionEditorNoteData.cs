namespace Kr.Mission;

/// <summary>A note that authors leave in a mission's template.</summary>
public sealed class KrMissionEditorNoteData
{
    public Vector2 position, size;
    public string text = "", structureObjectUID = "", headerText = "";
    public List<string> checkItems = [];
    public List<bool> checkValue = [];
    public Color headerColor;
}
