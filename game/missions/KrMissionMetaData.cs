namespace Kr.Mission;

/// <summary>The catalogue record of a mission.</summary>
public sealed partial class KrMissionMetaData
{
    public string missionID = "";
    public KrMissionType missionType = KrMissionType.Undefined;
}
