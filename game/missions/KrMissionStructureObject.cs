namespace Kr.Mission;

/// <summary>Base of what a mission is made of.</summary>
public abstract partial class KrMissionStructureObject : KrBehaviour;
