namespace Kr;

/// <summary>Marks something that belongs to the finished look of a mission.</summary>
[Unused]
public sealed class KrMissionFinalState : KrBehaviour
{
    public string missionID = "";
}
