namespace Kr.Sound;

public partial class KrSoundManager
{
    /// <summary>The player's choice, in steps from 0 to 10.</summary>
    public float MusicVolume { get; set; } = 5;

    public float SfxBusVolume { get; set; } = 10;
}
