namespace Kr.VisualFx;

// The weather drifts by itself; now and then a spell of rain, fog or storm comes over.
public partial class KrVisualFxSystem
{
    private static readonly FastRandom rnd = new();

    public readonly KrWind wind = new();
    public readonly KrFog haziness = new();
    public readonly KrRain rain = new();
    public readonly KrClouds clouds = new();

    /// <summary>Spells of weather that can come. Saved games keep the index of the running one.</summary>
    public KrAtmosphereSequence[] atmosphereSequences = [];

    /// <summary>Seconds between two spells at the usual pace of the day.</summary>
    public float atmosphereEventMinIntervall = 600, atmosphereEventMaxIntervall = 1800;

    private KrAtmosphereSequence? activeAtmosphereSequence;
    private float weatherTime = 6.37f;

    /// <summary>Index of the running spell of weather; -1 while there is none.</summary>
    public int ActiveAtmosphereSequenceId { get; private set; } = -1;

    public float ActiveAtmosphereSequenceTime => activeAtmosphereSequence?.EventTime ?? 0;

    /// <summary>Days until the next spell.</summary>
    public float NextAtmosphereEvent { get; private set; }

    public void StartRandomAtmosphereSequence()
    {
        if (atmosphereSequences.Length > 0) StartAtmosphereSequence(rnd.Next(atmosphereSequences.Length), 0);
    }

    public void StartAtmosphereSequence(int id, float time)
    {
        activeAtmosphereSequence = atmosphereSequences[id];
        ActiveAtmosphereSequenceId = id;
        FollowSequence(activeAtmosphereSequence);
        activeAtmosphereSequence.Start(time);
        NextAtmosphereEvent = float.MaxValue;
        KrEvents.AtmosSequenceStarted.Fire(this, new KrAtmoStartedArgs(activeAtmosphereSequence.id, time));
    }

    public void AtmosphereSequenceEnded()
    {
        StopActiveAtmosphereSequence();
        FollowSequence(null);
        NextAtmosphereEvent = rnd.Between(atmosphereEventMinIntervall, atmosphereEventMaxIntervall) * defaultTimeStep;
    }

    public void StopActiveAtmosphereSequence()
    {
        activeAtmosphereSequence = null;
        ActiveAtmosphereSequenceId = -1;
    }

    /// <summary>Goes on with the weather of a saved game.</summary>
    public void RestoreAtmosphereSequence(int id, float time, float nextEvent)
    {
        AtmosphereSequenceEnded();
        if (nextEvent < float.MaxValue) NextAtmosphereEvent = nextEvent;
        if (id == -1) return;
        if (id >= 0 && id < atmosphereSequences.Length) StartAtmosphereSequence(id, time);
        else Log.Error("restore atmosphere sequence failed");
    }

    private void FollowSequence(KrAtmosphereSequence? sequence) =>
        wind.AtmosphereSequence = clouds.AtmosphereSequence = haziness.AtmosphereSequence = rain.AtmosphereSequence = sequence;

    private void UpdateWeather(float deltaTime)
    {
        if (activeAtmosphereSequence is not null)
        {
            activeAtmosphereSequence.Update(deltaTime * dayTimeStep / defaultTimeStep);
            if (!activeAtmosphereSequence.IsActive) AtmosphereSequenceEnded();
        }
        else if ((NextAtmosphereEvent -= deltaTime * dayTimeStep) < 0) StartRandomAtmosphereSequence();
        UpdateAtmosphere(deltaTime);
    }

    private void UpdateAtmosphere(float deltaTime)
    {
        wind.Update(deltaTime, weatherTime);
        rain.Update(deltaTime, weatherTime);
        haziness.Update(deltaTime, weatherTime);
        clouds.Update(deltaTime, weatherTime);
    }
}
