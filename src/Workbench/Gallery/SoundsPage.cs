/*
 * Lists the music and sounds of the asset folder as a grid of tappable waves. Fill loads and
 * measures the clips in parallel, sorts them, and gives each a cell with a button, a Waveform and
 * two lines of text. The buttons share one audio source.
 */
using Engine.Interface;
using Engine.Sound;
using Game.Look;
using Workbench.Sounds;
using static Engine.Interface.Elements;

namespace Workbench.Gallery;

/// <summary>Every sound and piece of music as a wave, with its loudness; a tap plays it.</summary>
static class SoundsPage
{
    const int Columns = 8;
    const float Width = 1064f / Columns, Height = 92;

    /// <summary>
    /// Gives each folder its colour and, by the order of the keys, its place on the page. A folder
    /// that directly holds clips needs an entry, because its colour is looked up by name.
    /// </summary>
    static readonly Dictionary<string, Color> colors = new()
    {
        ["music"] = "#FFC42E", ["interface"] = "#8CF4FF", ["units"] = "#FF9A7A", ["spells"] = "#C79BFF", ["places"] = "#8BF58B",
    };

    public static void Fill(World world)
    {
        var assets = world.Options.AssetFolder;
        var files = new[] { "music", "sounds" }.SelectMany(folder =>
            Directory.EnumerateFiles(Path.Combine(assets, folder), "*.ogg", SearchOption.AllDirectories));
        // Parallel work may finish in any order; sorting by folder and then by clip name makes the
        // page come out the same.
        var clips = files.AsParallel().Select(static file => (Folder: new FileInfo(file).Directory!.Name, Clip: AudioClip.Load(file)))
            .Select(static sound => (sound.Folder, sound.Clip, Level: LoudnessMeter.Measure(sound.Clip))).AsSequential()
            .OrderBy(sound => colors.Keys.ToList().IndexOf(sound.Folder)).ThenBy(static sound => sound.Clip.Name).ToList();
        var radio = new AudioSource();
        var page = Layer("Sounds", radio, new Shape(new("#2A2468")));
        for (var i = 0; i < clips.Count; i++)
        {
            var (folder, clip, level) = clips[i];
            var button = new Button();
            button.Clicked.Bind(() =>
            {
                // With one source for the page, stopping it first keeps clips from sounding over
                // each other.
                radio.Stop();
                radio.PlayOnce(clip);
            });
            // Clip 9 lands in column 1 of row 1: 8 + 133 = 141 across and -8 - 92 = -100 down from
            // the top.
            page.With(Layer(clip.Name, button, new TouchArea(), Layer("Wave", new Waveform(clip) { Color = colors[folder] }),
                    Words(clip.Name, 17, 24), Words($"{level.Loudness:0} LUFS  {level.Peak:0.0} dB", 14, -2))
                .Pin(new(0, 1), 8 + i % Columns * Width, -8 - i / Columns * Height, Width - 6, Height - 6));
        }
        world.Spawn(Sheet("Page", 0, page));
    }

    static Text Words(string words, float size, float y)
    {
        // Only the sign of y counts: -2 puts the line at the bottom, 24 puts it at 92 - 28 = 64.
        var text = Widgets.Label(words, size, Letters.Light).Pin(new(0.5f, 0), 0, y < 0 ? 0 : Height - 28, Width - 8, 22);
        text.MinFontSize = 9;
        return text;
    }

    /// <summary>How far the wave swings in each of its parts.</summary>
    sealed class Waveform(AudioClip clip) : Graphic
    {
        const int Bars = 44;

        readonly float[] swings = Read(clip);

        static float[] Read(AudioClip clip)
        {
            var swings = new float[Bars];
            var wave = clip.AsSpan();
            for (var i = 0; i < wave.Length; i++)
            {
                // The product is taken as a long because a clip of some 49 million samples would
                // overflow an int. The index stays below Bars, as i is below the length; an empty
                // clip skips the loop.
                ref var swing = ref swings[(int)((long)i * Bars / wave.Length)];
                swing = Math.Max(swing, Math.Abs(wave[i] / 32768f));
            }
            return swings;
        }

        protected override void Draw(DrawList list, Rect area)
        {
            var (step, middle) = (area.Width / Bars, area.Min.Y + area.Height * 0.48f);
            for (var i = 0; i < Bars; i++)
            {
                var height = Math.Max(1.5f, swings[i] * area.Height * 0.62f);
                list.Shape(new(area.Min.X + i * step, middle - height / 2, step * 0.7f, height), new(Color));
            }
        }
    }
}
