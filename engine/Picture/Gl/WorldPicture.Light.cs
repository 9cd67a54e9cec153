using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
    private static readonly ShaderValue ambientColor = "KR_LIGHTMODEL_AMBIENT", fogColor = "KR_FOGCOLOR", fogDensity = "KR_FOGDENSITY",
        groundFog = "KR_GROUND_FOGDENSITY", fogHeight = "fogHeight", dayNight = "dayNightValues", wind = "_Wind",
        flutter = "_WindEdgeFlutter", fade = "BlackWhiteLerpStateID", wave = "shockWaveDistance", vignette = "VIGNETTE_AMOUNT",
        starField = "_starFieldRotation", sunColor = "_SunColor", sunSize = "_SunIntensity", cityInput = "_CityInput",
        clouds = "_CloudsThreshold", lightMapLayers = "_LightMapLayers", lightMaps = "LIGHTMAP_TEX", worldLight = "GLOBAL_LIGHTMAP_TEX",
        streetLamps = "StreetLampsColor", surroundings = "_CubeMap", pictured = "_CubeMapPlace",
        pusher = "playerPosition", horizon = "additionalLightingVars", cabLight = "_InteriorLight";

    /// <summary>Metres per second at which leaves sway as they do in a scene without weather.</summary>
    private const float Breeze = 1.5f;

    /// <summary>For pictures such as maps, which look the same all day: the light of the sky on each face but the lowest.</summary>
    private static readonly Vector3 noonShade = new(1.5f, 2.2f, 3);

    /// <summary>
    /// By day, walls and ground throw light at each other many times over, and eyes open where little of it comes: shade is brighter by
    /// these factors than the ground's first reflection and the sky alone would make it.
    /// </summary>
    private const float ThrownAbout = 3.5f, OpenEyes = 1.6f, OpenerAtDusk = 1.2f;

    /// <summary>
    /// In full sun the eye adapts to what is lit: on the ground it takes less of the sky's light in the shade, and the picture is exposed a
    /// little longer for it. Without clear shadows there, people and things seem to float.
    /// </summary>
    private const float SunnyEyes = 1.1f, SunnyExposure = 0.1f;

    /// <summary>How much of the light thrown about comes to what lies flat: under clouds and at dusk, and in full sun.</summary>
    private const float ThrownDown = 0.9f, ThrownDownInSun = 0.35f;

    /// <summary>What the air near the horizon leaves of a low sun's light: mornings and evenings are golden.</summary>
    private static readonly Vector3 goldenHour = new(1.14f, 0.97f, 0.74f);

    /// <summary>By this factor they see more of what no lamp lights at night.</summary>
    private const float NightEyes = 2.8f;

    /// <summary>The same for pictures that look the same all day.</summary>
    private const float DrawingEyes = 1.4f;

    /// <summary>By this share eyes open further below a closed cover of clouds.</summary>
    private const float GloomyExposure = 0.1f;

    /// <summary>From 0 to 1, where the clouds let no ray of the sun through and nothing has a sharp shadow.</summary>
    private static float Overcast => Math.Clamp((Sky.Values.GetFloat(clouds) - 0.72f) / 0.2f, 0, 1);

    /// <summary>Everything in the block but lamps and shadow maps.</summary>
    private void FillLight(ref FrameBlock frame, Camera camera, in Matrix4x4 view, DrawTarget target)
    {
        ShaderValues globals = ShaderGlobals.Values;
        Matrix4x4.Invert(view, out frame.Back);
        Vector3 eye = camera.Transform.Position;
        frame.Eye = new(eye, (float)(Clock.UnscaledNow % 3600));
        FillSun(ref frame, globals, camera);
        FillFog(ref frame, globals, eye, isDrawing: camera.SeesNoon);
        frame.Day = globals.Has(dayNight) ? globals.GetVector(dayNight) : new(1, 1, 0, 0);
        if (camera.SeesNoon) frame.Day = new(1, frame.Day.Y, 0, 0);
        Vector4 blows = globals.Has(wind) ? globals.GetVector(wind) : new(0.7f, 0, 0.7f, 0);
        frame.Wind = new(blows.X, blows.Z, globals.Has(wind) ? Math.Clamp(blows.W / Breeze, 0.3f, 3) : 1,
            globals.Has(flutter) ? globals.GetFloat(flutter) : 0);
        frame.Mono = ShaderGlobals.IsEnabled("USE_BW_RENDERING") ? new(globals.GetFloat(fade), globals.GetFloat(wave), 0, 0) : default;
        if (globals.Has(lightMapLayers)) frame.LightMapLayers = globals.GetMatrix(lightMapLayers);
        frame.PaintedLamps = globals.GetVector(streetLamps);
        if (globals.Has(pusher) && !camera.SeesNoon && !IsCube(camera)) frame.Pusher = globals.GetMatrix(pusher);
        if (!camera.SeesNoon && !IsCube(camera)) frame.Tool = ClearView.Tool;
        Vector4 darker = globals.Has(horizon) && !camera.SeesNoon ? globals.GetVector(horizon) : new(1, 1, 0, 0);
        frame.Horizon = darker with { Z = IsCube(camera) ? 0 : globals.GetFloat(cabLight) };
        if (!IsCube(camera)) frame.Around = globals.GetVector(pictured);
        frame.Screen = new(target.Width, target.Height, 0.25f * globals.GetFloat(vignette), 1f / shadows.Size);
    }

    private static bool IsCube(Camera camera) => camera.Target is { Shape: TextureShape.Cube };

    /// <summary>Light maps and surroundings. Nothing mirrors the picture that it is drawn into.</summary>
    private void BindWorld(Camera camera)
    {
        Texture? around = IsCube(camera) ? null : ShaderGlobals.Values.GetTexture(surroundings);
        textures.Bind(6, around, UniformType.SamplerCube);
        textures.Bind(4, ShaderGlobals.Values.GetTexture(lightMaps), UniformType.Sampler2DArray);
        textures.Bind(5, ShaderGlobals.Values.GetTexture(worldLight), UniformType.Sampler2DArray);
    }

    private void FillSun(ref FrameBlock frame, ShaderValues globals, Camera camera)
    {
        bool isNoon = camera.SeesNoon;
        Vector3 visible = isNoon ? camera.NoonSun : SkyState.Now().Sun, towards = SunLight.Towards;
        SunLight? light = isNoon ? null : SunLight.Current;
        Vector3 tint = light == null ? Vector3.One : new Vector3(light.Color.R, light.Color.G, light.Color.B) * light.Strength;
        // The moon takes over when the last sunlight has gone, from where the game says or opposite the sun.
        float night = Math.Clamp((-0.04f - visible.Y) / 0.1f, 0, 1);
        Vector3 moon = towards.Y > 0.2f ? towards : Vector3.Normalize(new(-visible.X, 0.6f, -visible.Z));
        Vector3 shine = (Atmosphere.SunOnGround(visible) * 20 + new Vector3(0.10f, 0.14f, 0.22f) * night) * tint;
        shine = Greyed(shine, 0.3f * Math.Clamp((visible.Y - 0.1f) / 0.4f, 0, 1));
        if (!isNoon) shine *= Vector3.Lerp(Vector3.One, goldenHour, Golden(visible.Y));
        float shadows = globals.Has(dayNight) && !isNoon ? Math.Clamp(globals.GetVector(dayNight).Y, 0, 1) : 1;
        if (!isNoon) shadows *= 1 - Overcast;
        frame.SunDirection = new(visible.Y < -0.03f ? moon : visible, shadows);
        frame.SunLight = new(shine, 0);
        frame.Disc = new(visible, Sky.Values.Has(sunSize) ? Sky.Values.GetFloat(sunSize) : 1);
        frame.Moon = new(moon, night * Math.Clamp((0.95f - Sky.Values.GetFloat(clouds)) / 0.3f, 0, 1));
        Vector3 ambient = Vector3.One;
        if (globals.Has(ambientColor) && !isNoon)
        {
            Vector4 c = globals.GetVector(ambientColor);
            ambient = new Vector3(c.X, c.Y, c.Z) * 2;
        }
        // What sunlit grass and soil throw back. Walls and slopes pass it on to what lies flat.
        Vector3 ground = (shine * Math.Max(0, frame.SunDirection.Y) + Shade(2)) / MathF.PI * new Vector3(0.19f, 0.17f, 0.14f);
        frame.GroundLight = new(ground, Sky.LampHaze * (1 - Math.Clamp(visible.Y / 0.1f, 0, 1)));
        float day = isNoon ? 0 : Math.Clamp((visible.Y + 0.06f) / 0.1f, 0, 1);
        float high = Math.Clamp(visible.Y / 0.2f, 0, 1), dusk = day * (1 - high);
        float sunny = isNoon ? 0 : Sunny(visible.Y), thrownDown = float.Lerp(ThrownDown, ThrownDownInSun, sunny);
        float adapted = float.Lerp(0.3f, 0.6f, high) + 0.45f * dusk;
        float opened = isNoon ? DrawingEyes : float.Lerp(NightEyes, OpenEyes, day) + OpenerAtDusk * dusk;
        float openedDown = float.Lerp(opened, SunnyEyes, sunny);
        for (int i = 0; i < 6; i++)
        {
            float thrownBack = i switch { 2 => thrownDown, 3 => 1, _ => 0.65f } * float.Lerp(1, ThrownAbout, day);
            Vector3 fromSky = Greyed(Shade(i), adapted) * (i == 2 ? openedDown : opened);
            frame.Ambient[i] = new((fromSky + ground * MathF.PI * thrownBack) * ambient, samples);
        }
        frame.Ambient[1].W = globals.Has(cityInput) ? globals.GetFloat(cityInput) : 1;

        Vector3 Shade(int face) => !isNoon ? sky.Ambient[face] : face == 3 ? Vector3.Zero : noonShade;
    }

    /// <summary>From 0 to 1: a sun well above the horizon, in a sky with no more than single clouds.</summary>
    private static float Sunny(float sunHeight) => Math.Clamp(sunHeight / 0.2f, 0, 1) * (1 - Overcast);

    /// <summary>From 0 to 1: most with a sun about eight degrees high. A lower one is red by itself.</summary>
    private static float Golden(float sunHeight) => Math.Clamp((0.42f - sunHeight) / 0.28f, 0, 1) * Math.Clamp(sunHeight / 0.14f, 0, 1);

    /// <summary>Eyes take the light of the day for white: that of the shade, however blue its sky is, and some of the sun's.</summary>
    private static Vector3 Greyed(Vector3 light, float share) =>
        Vector3.Lerp(light, new(Vector3.Dot(light, new(0.2126f, 0.7152f, 0.0722f))), share);

    private static void FillFog(ref FrameBlock frame, ShaderValues globals, Vector3 eye, bool isDrawing)
    {
        float density = globals.Has(fogDensity) ? globals.GetFloat(fogDensity) * 0.25f : 0.0002f;
        float adapted = isDrawing ? 1 : 1 + GloomyExposure * Overcast + SunnyExposure * Sunny(frame.Disc.Y);
        frame.Fog = new(density, 0.004f, 0, 0.115f * Exposure(frame.Disc.Y) * Sky.Exposure * adapted);
        Vector4 tint = globals.Has(fogColor) ? globals.GetVector(fogColor) * 2 : Vector4.One;
        float height = globals.Has(fogHeight) ? globals.GetFloat(fogHeight) : 0.02f;
        frame.FogTint = new(tint.X, tint.Y, tint.Z, MathF.Max(height, 0.001f));
        frame.Count.Z = globals.Has(groundFog) ? globals.GetFloat(groundFog) * 0.25f : 0;
    }

    /// <summary>Eyes open as the sun sinks.</summary>
    private static float Exposure(float sunHeight)
    {
        float low = Math.Clamp((0.45f - sunHeight) / 0.47f, 0, 1), night = Math.Clamp((-0.02f - sunHeight) / 0.15f, 0, 1);
        return 1.4f + 1.9f * low * low * low + 5 * night;
    }
}
