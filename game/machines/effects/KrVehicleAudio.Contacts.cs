/*
 * Makes the sounds of contact: wheel bumps, dragging, skids, tracks and crashes. Bumps and drags
 * are worked out from FixedUpdateComponent, tyres and tracks from UpdateComponent, and crashes
 * come through the OnImpact event of the vehicle. Loads, slips and speeds become shares from 0 to
 * 1, which set volume and pitch. Fields keep the last loads, times and speeds between calls, so
 * that a sound doesn't come again too soon.
 */
using Kr.Sound;

namespace Kr.MachineSystem;

// Where the machine meets the world: tyres, tracks, springs and steel.
public partial class KrVehicleAudio
{
    private const float NewtonsOfATonne = 9810;

    /// <summary>Newtons on each wheel in the last step, as if it carried a tonne at rest: a heavy machine isn't always bumping.</summary>
    private float[] lastDownforces = [];

    private int lastBump;
    /// <summary>
    /// Bumps and scratches are timed by Clock.PhysicsNow, clacks and impacts by Clock.Now, so a
    /// time of one kind must not be compared with the other.
    /// </summary>
    private double lastWheelBumpTime;
    private float m_skidRatio, lastImpactSpeed;
    /// <summary>
    /// Minus infinity keeps the first impact from counting as a jolt after an earlier one.
    /// </summary>
    private double m_lastScratchTime, tracksLastClackTime, lastImpactTime = double.NegativeInfinity;

    /// <summary>The wheels of an axle meet a bump together, and are heard as one.</summary>
    private void ProcessBumps()
    {
        if (wheels.bumpAudioClips.Length == 0) return;
        float hardest = 0;
        int hit = 0;
        for (int i = 0; i < lastDownforces.Length; i++)
        {
            float downforce = vehicle.wheelState[i].weightRatio * NewtonsOfATonne, delta = downforce - lastDownforces[i];
            // The new load is kept even when no bump is heard, so a rise that comes too soon is
            // dropped and not added to a later one.
            lastDownforces[i] = downforce;
            // The negation matters: a comparison with NaN is false, so a wheel that still has the
            // NaN of InitComponent is skipped here, while "delta <= hardest" would let it through.
            if (!(delta > hardest)) continue;
            hardest = delta;
            hit = i;
        }
        bool isTooSoon = Clock.PhysicsNow <= lastWheelBumpTime + wheels.bumpMinInterval;
        if (hardest <= wheels.bumpMinForceDelta || isTooSoon) return;
        lastWheelBumpTime = Clock.PhysicsNow;
        lastBump = (lastBump + 1) % wheels.bumpAudioClips.Length;
        // A weightRatio that goes from 1 to 2 in a step gives 9810 newtons, by default a share of
        // 7810 / 16000 = 0.49 and a volume of about 0.4.
        float volume = float.Lerp(wheels.bumpMinVolume, wheels.bumpMaxVolume,
            KrMath.InverseLerp(wheels.bumpMinForceDelta, wheels.bumpMaxForceDelta, hardest));
        PlayOneTime(wheels.bumpAudioClips[lastBump], vehicle.wheelState[hit].wheelCol.Transform.Position, volume,
            rnd.Between(1 - wheels.bumpRandomPitch, 1 + wheels.bumpRandomPitch), KrSoundType.Fx);
    }

    private void ProcessDrag()
    {
        float speed = vehicle.localDragVelocity.Length();
        // Both loops are called in each step: the one not in use gets speed 0, which is below the
        // default cut-out speed and stops it.
        PlayDrag(drags.hardDragAudioSource, vehicle.isHardDrag ? speed : 0);
        PlayDrag(drags.softDragAudioSource, vehicle.isHardDrag ? 0 : speed);
        if (!drags.scratchAudioClip || speed <= drags.scratchMinSpeed || !vehicle.isHardDrag
            || rnd.Between(0, 1) >= drags.scratchRandomThreshold)
            return;
        if (Clock.PhysicsNow <= m_lastScratchTime + drags.scratchMinInterval) return;
        m_lastScratchTime = Clock.PhysicsNow;
        PlayOneTime(drags.scratchAudioClip, vehicle.Transform.ToWorldPoint(vehicle.localDragPosition),
            rnd.Between(drags.scratchMinVolume, drags.scratchMaxVolume), rnd.Between(drags.scratchMinPitch, drags.scratchMaxPitch),
            KrSoundType.Vehicle);
    }

    /// <summary>
    /// At 1 m/s the defaults give a share of 0.99 / 1.99, about 0.5: the pitch is halfway from 0.1
    /// to 0.6, the volume half of minVolume.
    /// </summary>
    private void PlayDrag(KrDummyLoopAudioSource? sound, float speed) =>
        PlaySpeedBasedAudio(sound, speed, drags.cutoutSpeed, drags.minSpeed, drags.maxSpeed, 0.1f, drags.minPitch, drags.maxPitch,
            drags.minVolume, drags.maxVolume);

    private void ProcessTires()
    {
        float level = 0, speed = 0;
        foreach (KrWheelState wheel in vehicle.wheelState)
        {
            // Shares are added up, not averaged: four wheels in full skid aim at 4 * 0.5 = 2, one
            // alone at 0.5. PlayContinuousAudio clamps what is heard to 1, but m_skidRatio itself
            // may pass it.
            level += KrMath.InverseLerp(wheels.skidMinSlip, wheels.skidMaxSlip, wheel.combinedTireSlip * wheel.weightRatio);
            speed += wheel.wheelVelocity.Length();
        }
        m_skidRatio = KrGlide.Lerp(m_skidRatio, level * wheels.skidIntensity, wheels.skidRatioChangeRate * Clock.Delta);
        PlayContinuousAudio(wheels.skidAudioSource, m_skidRatio, wheels.skidMinPitch, wheels.skidMaxPitch, 0, wheels.skidMaxVolume);
        // Without wheels the mean speed would be 0 / 0, which is NaN.
        if (wheels.hasTracks && vehicle.wheelState.Length > 0) ProcessTracks(speed / vehicle.wheelState.Length);
    }

    private void ProcessTracks(float speed)
    {
        PlaySpeedBasedAudio(wheels.tracksSquealSource, speed, wheels.tracksSquealCutoutSpeed, 0, wheels.tracksMaxSpeed,
            wheels.tracksSquealMinPitch, wheels.tracksSquealMinPitch, wheels.tracksSquealMaxPitch, wheels.tracksSquealMinVolume,
            wheels.tracksSquealMaxVolume);
        // The gap shrinks with speed: at 4 m/s and a rate of 1 it is 1 / 4 = 0.25 seconds.
        if (speed <= wheels.tracksMinSpeed || Clock.Now <= tracksLastClackTime + 1 / (speed * wheels.tracksClacksPerSecondPerKMh)) return;
        tracksLastClackTime = Clock.Now;
        float volume = float.Lerp(wheels.tracksClacksMinVolume, wheels.tracksClacksMaxVolume,
            KrMath.InverseLerp(wheels.tracksMinSpeed, wheels.tracksMaxSpeed, speed));
        PlayOneTime(ClipChoice.Next(wheels.tracksClacksHard), vehicle.Transform.Position, volume,
            rnd.Between(wheels.tracksClacksMinPitch, wheels.tracksClacksMaxPitch), KrSoundType.Vehicle);
    }

    /// <summary>
    /// Called by the event and not by a step, so it doesn't ask whether the machine is started.
    /// </summary>
    private void ProcessImpactsAudio()
    {
        const float Carries = 1.5f; // times as far as all else
        float speed = vehicle.localImpactVelocity.Length();
        if (speed <= impacts.minSpeed) return;
        float hardness = KrMath.InverseLerp(impacts.minSpeed, impacts.maxSpeed, speed);
        // An empty soft or hard set falls back to the medium one. By default 4 m/s gives 3.9 / 9.9
        // = 0.39, a medium impact.
        SoundClip?[] clips = hardness < 0.33f && impacts.softImpactClips.Length > 0 ? impacts.softImpactClips
            : hardness > 0.66f && impacts.hardImpactClips.Length > 0 ? impacts.hardImpactClips : impacts.mediumImpactClips;
        float volume = float.Lerp(impacts.minVolume, impacts.maxVolume, hardness)
            + rnd.Between(-impacts.randomVolume, impacts.randomVolume);
        // A body that has hit a wall jolts on against it. A touch before a crash doesn't soften the crash.
        bool joltsOn = Clock.Now < lastImpactTime + impacts.joltTime && speed < lastImpactSpeed * impacts.joltSpeed;
        if (joltsOn) volume *= impacts.joltVolume;
        else
        {
            // A jolt leaves both values alone, so the window runs from the last full impact. By
            // default, after one at 6 m/s, 8 m/s within 0.8 seconds is a jolt, but 9 m/s is a new
            // crash.
            lastImpactTime = Clock.Now;
            lastImpactSpeed = speed;
        }
        float pitch = float.Lerp(impacts.minPitch, impacts.maxPitch, hardness) + rnd.Between(-impacts.randomPitch, impacts.randomPitch);
        SoundSource? crash = PlayOneTime(ClipChoice.Next(clips), vehicle.Transform.ToWorldPoint(vehicle.localImpactPosition), volume, pitch,
            impacts.soundType);
        if (!crash) return;
        // Resound asks this source for its gain, so its curve and reach are set before that call.
        crash.RollOffCurve = KrSoundManager.Instance.PlayerVehicleRolloffCurve;
        crash.MaxDistance *= Carries;
        // By default echo and rubble need more than 0.35 * 9.9 + 0.1, about 3.6 m/s.
        if (hardness <= impacts.echoMinHardness || joltsOn) return;
        Resound(crash, hardness);
        SoundSource? rubble = PlayOneTime(ClipChoice.Next(impacts.rubbleClips), crash.Transform.Position, hardness, 1, impacts.soundType);
        if (rubble) rubble.RollOffCurve = KrSoundManager.Instance.PlayerVehicleRolloffCurve;
    }

    /// <summary>A hard crash comes back from the walls around, on both sides, and drowns all else for a moment.</summary>
    private void Resound(SoundSource crash, float hardness)
    {
        const float OpenLand = 0.2f, Aside = 0.8f;
        Vector3 place = crash.Transform.Position;
        float near = Camera.Main ? crash.GainAt(Vector3.Distance(place, Camera.Main.Transform.Position)) : 1;
        KrSoundManager.Instance.GiveWay(hardness * near);
        // The walls scale the echo from 0.2 with none around to 0.8 with the horizon full; a
        // single hit gives 0.4.
        float volume = hardness * near * float.Lerp(OpenLand, 0.8f, WallsAround());
        for (int side = -1; side <= 1; side += 2)
        {
            SoundSource? echo = PlayOneTime(ClipChoice.Next(impacts.echoClips), place, volume, 1, impacts.soundType);
            if (!echo) return;
            echo.InWorld = 0;
            echo.Pan = side * Aside;
        }
    }

    /// <summary>How much of the horizon is walls: 0 to 1.</summary>
    private float WallsAround()
    {
        const int Directions = 8, Most = 3;
        const float Height = 3, Reach = 60;
        Vector3 ears = vehicle.Transform.Position + new Vector3(0, Height, 0);
        int walls = 0;
        for (int i = 0; i < Directions; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Directions);
            // The rays run level, so only what reaches 3 above the vehicle's position counts.
            // Three hits out of eight already give 1.
            if (Physics.Raycast(ears, new(sin, 0, cos), out _, Reach, KrLayerManager.Mask(KrLayer.Default))) walls++;
        }
        return MathF.Min(1, (float)walls / Most);
    }
}
