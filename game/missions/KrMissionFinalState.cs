namespace Kr;

/// <summary>Marks something that belongs to the finished look of a mission.</summary>
public sealed class KrMissionFinalState : KrBehaviour
{
    public string missionID = "";
}
