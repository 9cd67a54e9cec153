namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    /// <summary>
    /// Light and colours at one light setting. Sky, clouds and sunlight already follow the sun's height: white leaves them as they are,
    /// and so does mid grey for ambient light and fog.
    /// </summary>
    public sealed class LightingCols
    {
        /// <summary>Light setting from 0 to 1.</summary>
        public float time = 0.1f;

        public Color directionalLight = new Color32(253, 250, 233), ambientLight = new(0.5f, 0.5f, 0.5f), fogColor = new(0.5f, 0.5f, 0.5f);

        /// <summary>Angles of the light that throws shadows, which is the moon's at night, and of the visible sun.</summary>
        public Vector3 lightDirection = new(50, -30, 0), sunDirection = new(50, -30, 0);

        public Color topSkyColor = Color.White, horizonColor = Color.White, sunColor = Color.White;

        public float skyExponent = 2.5f, sunSize = 1.1f;

        public Color cloudsSunColor = Color.White, cloudsBackColor = Color.White;

        public float additiveGroundFogDensity = 0.0015f;

        /// <summary>Metres of height over which the ground fog thins out.</summary>
        public float fogHeight = 50;
    }
}
