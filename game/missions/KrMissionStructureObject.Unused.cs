namespace Kr.Mission;

// What the delivered game never uses.
public partial class KrMissionStructureObject
{
    /// <summary>It has a text of its own.</summary>
    [Unused] public virtual bool ShowLanguageDropdown => false;

    /// <summary>A word for the authors of missions.</summary>
    [Unused] public virtual string InfoText => "";

    [Unused] public virtual string ConfluenceHelpPage => "";

    [Unused] public bool IsCondition => Type == KrMissionStructureObjectType.Condition;

    [Unused] public bool IsAction => Type == KrMissionStructureObjectType.Action;

    [Unused] public virtual string GetDescription() => "";
}
