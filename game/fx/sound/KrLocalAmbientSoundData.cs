using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.Sound;

/// <summary>A sound that comes from a place in the world.</summary>
public sealed record KrLocalAmbientSoundData
{
    public enum PlayMode { None = 0, Loop = 1, OneShotInterval = 2, Event = 4 }

    public string resourcePath = "";
    public Vector3 position;
    public PlayMode playMode;
    public DayOrNight activeTime = DayOrNight.DayAndNight;

    /// <summary>Seconds between two plays.</summary>
    public float minInterval = 60, maxInterval = 120;

    /// <summary>Seconds after which a loop ends by itself.</summary>
    public float loopDuration = float.MaxValue;

    public RollOff rolloffMode = RollOff.Custom;
    public float rolloffDistance = 200, volume = 1, pitch = 1;

    public bool Equals(KrLocalAmbientSoundData? other) =>
        other is not null && resourcePath.Length > 0 && resourcePath == other.resourcePath && playMode == other.playMode
        && activeTime == other.activeTime && rolloffMode == other.rolloffMode && Vector3.DistanceSquared(position, other.position) < 0.001f
        && rolloffDistance == other.rolloffDistance && volume == other.volume && pitch == other.pitch
        && minInterval == other.minInterval && maxInterval == other.maxInterval && loopDuration == other.loopDuration;

    public override int GetHashCode() => resourcePath.GetHashCode(StringComparison.Ordinal);
}

/// <summary>What a part of the world sounds like everywhere, by day and by night.</summary>
public sealed record KrGlobalAmbientSoundData(string daytimeAtmoPath, string nighttimeAtmoPath);
