namespace Kr.Sound;

public partial class KrSoundManager
{
    public float npcVehicleVolume = 1;

    /// <summary>Metres beyond which no car is heard.</summary>
    public float npcVehicleRolloffDistance = 100;

    public float npcVehicleRolloffDistanceSquared => npcVehicleRolloffDistance * npcVehicleRolloffDistance;
}
