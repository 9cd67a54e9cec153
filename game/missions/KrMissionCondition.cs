namespace Kr.Mission;

/// <summary>One task of a mission.</summary>
public abstract partial class KrMissionCondition : KrMissionStructureObject;
