/*
 * Takes close pictures of things that move, one group for each case. Play loads the world, sets
 * daylight and hands over to one of four methods, with the heath for any case not named before it.
 * These place the camera through Look, load the surroundings through LoadRound and let time pass
 * before the picture. SeeTravellers also hands what flies to SeeByNight, which puts the day back
 * before it returns.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.VisualFx;

namespace Journeys;

/// <summary>What travels round the country, what the wind carries, and whoever hides on the heath: from close by.</summary>
public sealed class SeesTheSights : WorldViews
{
    /// <summary>
    /// In the order of the controller's animations, since one index serves both. That list must not
    /// be longer than this one.
    /// </summary>
    private static readonly string[] travellers = ["HotAirBalloon", "LightAircraft", "GhostShip"];

    protected override int Reach => 3;

    public override IEnumerable<string> Cases => ["travellers", "visitor", "heath", "rotors"];

    protected override void Play()
    {
        LoadWorld();
        KrQualitySettings.FogMultiplier = 1;
        PictureSettings.Apply(QualityOr(PictureLevel.Medium));
        PictureSettings.ShaderDetail = 2;
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(true));
        KrVisualFxSystem.Instance.SetDaytime(0.42f, instant: true);
        if (Case == "travellers") SeeTravellers();
        else if (Case == "visitor") SeeTheVisitor();
        else if (Case == "rotors") SeeTheRotors();
        else SeeTheHeath();
    }

    private void SeeTravellers()
    {
        List<KrAnimationController.AnimationContainer> sights = Scenes.FindAll<KrAnimationController>().Single().animations;
        for (int i = 0; i < sights.Count; i++)
        {
            sights[i].Blocked = false;
            (Vector3 place, Vector3 way) = sights[i].GetSplinePosition(sights[i].currentValue + 0.004f);
            // The eye goes ahead of the traveller and to one side. For a radius of 10 and a level
            // way that is 22 ahead and 17.6 aside, about 28 in all.
            float away = sights[i].radius * 2.2f;
            Look(place, Vector3.Normalize(way with { Y = 0 }) * away + new Vector3(way.Z, 0, -way.X) / way.Length() * away * 0.8f);
            LoadRound(place with { Y = 0 });
            SceneObject? thing = null;
            // The condition itself stores what it finds, so the object is there once the wait is
            // over.
            Until(() => (thing = SceneObject.Find(travellers[i])) != null, travellers[i] + " is seen", 60);
            // The traveller isn't exactly at the place worked out above, so the camera moves to it
            // and keeps the same offset.
            Look(thing!.Transform.Position, Camera.Main!.Transform.Position - place);
            Steps(2);
            Picture(travellers[i]);
            // Only the first two names, the ones that fly.
            if (i < 2) SeeByNight(thing, travellers[i]);
        }
    }

    /// <summary>What is in the air at nightfall flies on with its lights on.</summary>
    private void SeeByNight(SceneObject thing, string name)
    {
        // Place and offset are taken before the hour changes, so that the way flown at night can
        // be measured from here.
        Vector3 before = thing.Transform.Position;
        Vector3 away = Camera.Main!.Transform.Position - before;
        KrVisualFxSystem.Instance.SetDaytime(0.93f, instant: true);
        // The camera follows at each step with the same offset, which keeps the traveller in the
        // middle of the picture.
        for (int i = 0; i < 20; i++)
        {
            Step();
            Look(thing.Transform.Position, away);
        }
        Check(Vector3.Distance(before, thing.Transform.Position) > 0.5f, name + " flies on at night");
        Picture(name + "-night");
        KrVisualFxSystem.Instance.SetDaytime(0.42f, instant: true);
        Steps(2);
    }

    /// <summary>
    /// The second value is an offset from the point looked at, not a place. It must not be zero, or
    /// there would be no direction to look in.
    /// </summary>
    private static void Look(Vector3 at, Vector3 away)
    {
        Transform eye = Camera.Main!.Transform;
        eye.Position = at + away;
        eye.LookAt(at);
    }

    private void SeeTheVisitor()
    {
        // Throws unless there is exactly one in the scene.
        KrUFO visitor = Scenes.FindAll<KrUFO>().Single();
        SceneObject ship = visitor.Object;
        LoadRound(ship.Transform.Position);
        Look(ship.Transform.Position, new(11, 4, 8));
        Steps(3);
        Picture("hides");
        KrVisualFxSystem.Instance.SetDaytime(0.95f, instant: true);
        // The ship is lifted and its effects are started by hand, so the picture doesn't wait for
        // it to leave by itself.
        ship.Transform.Position += new Vector3(0, 15, 0);
        visitor.ufoRing!.SetActive(true);
        visitor.ufoBeam!.SetActive(true);
        visitor.itsMagicParticles!.Play();
        // Aims 7 below the ship to get the beam into view. The eye is 12 below the ship, which is
        // 3 above where it hid.
        Look(ship.Transform.Position - new Vector3(0, 7, 0), new(26, -5, 14));
        Pass(2);
        Picture("leaves");
    }

    private void SeeTheRotors()
    {
        foreach ((string name, float away) in new[] { ("Turbine blades", 90f), ("Windmill sails", 30f) })
        {
            Transform rotor = SceneObject.Find(name)!.Transform;
            LoadRound(rotor.Position with { Y = 0 });
            // Seen from a little below: at 90 the offset is (90, -11.25, 45).
            Look(rotor.Position, new(away, -away / 8, away / 2));
            Quaternion before = rotor.Rotation;
            Pass(1);
            // The same rotation gives 1 or -1, hence the absolute value. Below 0.9999 the rotor
            // has turned by more than about 1.6 degrees.
            Check(MathF.Abs(Quaternion.Dot(before, rotor.Rotation)) < 0.9999f, name + " turn");
            Picture(name);
        }
    }

    /// <summary>Dust and a tumbleweed on a windy day.</summary>
    private void SeeTheHeath()
    {
        Vector3 place = Layout.Shared.Ground.On(new(Plan.Heath.X, Plan.Heath.Z));
        LoadRound(place);
        KrVisualFxSystem fx = KrVisualFxSystem.Instance;
        // Kept here because the field is cleared next, while the rig's effects are still needed
        // below.
        KrWorldParticleRig rig = fx.worldParticleRig!;
        fx.worldParticleRig = null;   // there is no machine round which it would blow
        fx.StartAtmosphereSequence(4, 0.5f);
        Look(place + new Vector3(0, 1, 0), new(9, 1.5f, 4));
        SceneObject weed = fx.tumbleweedTemplate!.Create();
        weed.Get<KrTumbleweed>()!.SetObject(place + new Vector3(0, 1, 0));
        Pass(4);
        // The weed may have moved in those four seconds, so the camera goes to where it is now.
        Look(weed.Transform.Position, new(3, 0.6f, 1.5f));
        Steps(2);
        Picture("weed");
        foreach (Particles carried in new[] { rig.dustEffect!, rig.leafesEffect! })
        {
            // The effects get their full rate and the wind here, since the visual system no longer
            // has a rig to do it for.
            carried.Rate = carried == rig.dustEffect ? rig.dustMaxEmission : rig.leafesMaxEmission;
            carried.WorldForce = fx.wind.WindVector with { Y = 0 } * rig.dustWindMultiplier;
            carried.Object.SetActive(true);
            carried.Play();
        }
        // Brings the sources to the place that is pictured, before the time in which their
        // particles gather.
        rig.groundParticleRig!.Position = place;
        Look(place + new Vector3(0, 3, 0), new(-24, 2, 14));
        Pass(6);
        Check(rig.dustEffect!.Count > 20 && rig.leafesEffect!.Count > 40, "dust and leaves are in the air");
        Picture("dust");
    }
}
