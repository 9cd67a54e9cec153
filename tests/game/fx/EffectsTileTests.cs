/*
 * Checks that smoke registered for a construction site follows the player's view, the quality
 * setting and the life of the site. The test builds an effects system with a pool, adds one steam
 * effect, and moves its particles in front of and behind the view. The quality setting is static,
 * so it is stored before each test and put back after it.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>Smoke and fountains of tiles and sites. Without a camera manager the player looks north from the origin.</summary>
public sealed class EffectsTileTests : MachinesFixture
{
    private static readonly Vector3 ahead = new(0, 0, 50), behind = new(0, 0, -50);

    private readonly bool hadParticles = KrQualitySettings.WorldParticles;

    public override void Dispose()
    {
        KrQualitySettings.WorldParticles = hadParticles;
        base.Dispose();
    }

    [Fact]
    public void Smoke_that_was_out_of_sight_rises_when_the_player_turns_back_to_it()
    {
        KrQualitySettings.WorldParticles = true;
        KrVisualFxSystem fx = new SceneObject("fx").Add<KrVisualFxSystem>(static fx =>
            fx.particlePool = new SceneObject("pool").Add<KrParticlePool>(static pool => pool.templates = Templates()));
        Frames(20);
        KrConstructionSite site = new SceneObject("site").Add<KrConstructionSite>();
        fx.AddConstructionSiteFlares(site, null,
            [new() { effect = ParticleType.CitySteam, posRot = new KrPoint(ahead, Quaternion.Identity) }]);
        Particles smoke = Assert.Single(Scenes.FindAll<Particles>());
        Frames(2);
        // The middle of the range is 10 * 2 = 20. Two frames could not emit that many, so the
        // smoke has to appear already full grown.
        Assert.InRange(smoke.Count, 15, 25); // 10 a second, each for 2 seconds

        smoke.Transform.Position = behind;
        Frames(2);
        Assert.False(smoke.Object.ActiveSelf);
        smoke.Transform.Position = ahead;
        Frames(2);
        // Coming back into sight, it is full again at once and does not start from nothing.
        Assert.InRange(smoke.Count, 15, 25);

        KrQualitySettings.WorldParticles = false;
        // No frame runs between the setting and the search, so the setter itself must act on
        // effects that are already placed.
        Assert.Empty(Scenes.FindAll<Particles>());
        KrQualitySettings.WorldParticles = true;
        Assert.Single(Scenes.FindAll<Particles>());

        fx.RemoveConstructionSiteEffects(site);
        Assert.Empty(Scenes.FindAll<Particles>());
    }

    private static Template?[] Templates()
    {
        // The pool's templates are indexed by particle type. All but the steam stay null, so this
        // test can ask for no other kind.
        var all = new Template?[Enum.GetValues<ParticleType>().Length];
        all[(int)ParticleType.CitySteam] = new Template("smoke", static () => new SceneObject("smoke").Add<Particles>(static smoke =>
        {
            smoke.PlaysAtOnce = false;
            smoke.Variation = 0;
        }).Object);
        return all;
    }
}
