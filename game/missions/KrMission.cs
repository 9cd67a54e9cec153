namespace Kr.Mission;

/// <summary>One mission while it is played.</summary>
public partial class KrMission : KrBehaviour;
