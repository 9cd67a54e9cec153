namespace Kr.Mission;

/// <summary>One step of a mission.</summary>
public partial class KrSubmission : KrMissionStructureObject;
