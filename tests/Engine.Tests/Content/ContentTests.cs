/*
 * Checks how the world's content is loaded, shared, released and freed, for pictures, sounds,
 * atlases, templates and scenes. A load is asked for first and finishes while the world steps, so
 * a test requests, steps and then reads the handle. Tests about freeing release their claims, call
 * Collect and look whether the asset is still there; what touches the asset stands in methods that
 * are not inlined, lest a leftover local keep it alive. One test uses a world in real time, where
 * loading takes several frames.
 */
using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Sound;

namespace Engine.Tests;

public class ContentTests : ContentWorld
{
    [Fact]
    public void Two_requests_for_one_reference_load_once_and_share_the_asset()
    {
        var made = 0;
        world.Content.Define("settings/Sky", () =>
        {
            made++;
            return new Note();
        });
        var reference = world.Content.Reference("settings/Sky");
        Assert.Same(reference, world.Content.Reference("settings/Sky"));
        // Both are asked for before the world steps, so the second request meets a load that is
        // still under way. The counter in the factory shows whether it joined that load or began
        // another.
        var (first, second) = (reference.Load<Note>(), reference.Load<Note>());
        Assert.Equal(LoadStatus.Running, first.Status);
        world.Step();
        Assert.Same(first.Result, second.Result);
        Assert.Equal(1, made);
        // The asset is named after the last part of its key, settings/Sky.
        Assert.Equal("Sky", first.Result!.Name);
    }

    [Fact]
    public void A_picture_is_decoded_once_and_serves_as_texture_and_as_sprite()
    {
        Picture("pictures/sun.png", 3, 2);
        var sprite = world.Content.Load<Sprite>("pictures/sun");
        var texture = world.Content.Load<Texture>("pictures/sun");
        world.Step();
        Assert.Same(texture.Result, sprite.Result!.Texture);
        Assert.Equal(new Vector2(3, 2), sprite.Result.Size);
        // The file holds one grey byte for each pixel, but the texture holds four: 3 * 2 * 4 = 24.
        Assert.Equal(3 * 2 * 4, texture.Result!.Pixels.Length);
    }

    [Fact]
    public void A_sound_is_loaded_as_a_clip()
    {
        var path = Path.Combine(folder, "sounds/click.wav");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // The file must be closed before the load reads it, hence the block. 960 values last 0.01
        // seconds, which makes 96,000 values a second.
        using (var file = new WavFile(path)) file.Write(new float[960]);
        var clip = world.Content.Load<AudioClip>("sounds/click");
        world.Step();
        Assert.Equal(("click", 0.01f), (clip.Result!.Name, clip.Result.Length));
    }

    [Fact]
    public void A_picture_with_a_table_beside_it_is_an_atlas_of_sprites()
    {
        Picture("pictures/icons.png", 8, 4);
        File.WriteAllText(Path.Combine(folder, "pictures/icons.json"),
            """{ "coin": [4, 0, 3, 2], "gem": [0, 0, 4, 4] }""");
        var atlas = Load<SpriteAtlas>("pictures/icons");
        Assert.Equal(2, atlas.Count);
        Assert.Equal(new Rect(4, 0, 3, 2), atlas["coin"]!.Region);
        Assert.Same(atlas["coin"]!.Texture, atlas["gem"]!.Texture);
        // A name that is not in the table yields null and does not throw.
        Assert.Null(atlas["0006"]);
    }

    [Fact]
    public void Released_data_is_freed_once_no_object_uses_it()
    {
        Picture("pictures/sky.png", 64, 64);
        var freed = 0;
        // Only a weak reference comes back, so this test itself does not keep the texture alive.
        var picture = Show(() => freed++);

        Collect();
        Assert.True(picture.IsAlive, "a scene object still shows it");
        Assert.Equal(0, freed);

        // The scene object held the last strong path to the texture, through its Frame and the
        // sprite. Once it is destroyed, collecting must free the device copy, and only once.
        Hide();
        Collect();
        Assert.False(picture.IsAlive);
        Assert.Equal(1, freed);

        // In methods of their own: a debug build keeps what a running method has touched.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void Hide() => world.Scenes.Find("Sky")!.Destroy();

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Show(Action onFree)
        {
            var handle = world.Content.Load<Sprite>("pictures/sky");
            world.Step();
            // The device copy does nothing but report its own freeing, which makes the moment
            // visible to the test.
            world.Run(() => handle.Result!.Texture.DeviceCopy = new Copy(onFree));
            world.Spawn(new SceneObject("Sky") { new Frame { Sprite = handle.Result } });
            var alive = new WeakReference(handle.Result!.Texture);
            // The claim is given back while the scene object still shows the sprite; from here on
            // only that object keeps the texture.
            handle.Release();
            return alive;
        }
    }

    /// <summary>Some load beforehand and keep nothing: what they have claimed must be there when it is asked for.</summary>
    [Fact]
    public void Who_gives_back_twice_takes_nothing_from_others()
    {
        Picture("pictures/sky.png", 2, 2);
        LoadAndRelease();
        Collect();
        Assert.NotNull(world.Content.Find<Texture>("pictures/sky"));

        [MethodImpl(MethodImplOptions.NoInlining)]
        void LoadAndRelease()
        {
            // This claim is never given back. The second handle is released twice, and if each
            // release counted, the second would use up this claim and the texture would be gone
            // after Collect.
            Load<Texture>("pictures/sky");
            var handle = world.Content.Load<Texture>("pictures/sky");
            world.Step();
            handle.Release();
            handle.Release();
        }
    }

    [Fact]
    public void What_a_scene_needed_goes_with_it()
    {
        Picture("pictures/sky.png", 2, 2);
        world.Scenes.Define(new("Day", static () => []) { Needs = ["pictures/sky"] });
        world.Scenes.Define("Night", static () => []);
        Assert.True(IsThereIn("Day"));
        // Loading Night ends Day and with it the claim on the picture. Night needs nothing, so the
        // same search now finds nothing.
        Assert.False(IsThereIn("Night"));

        [MethodImpl(MethodImplOptions.NoInlining)]
        bool IsThereIn(string scene)
        {
            world.Scenes.Load(scene);
            // Gives the scene change time to finish before anything is collected.
            world.Advance(0.1);
            Collect();
            return world.Content.Find<Texture>("pictures/sky").Exists();
        }
    }

    [Fact]
    public void An_asset_that_is_still_in_use_is_the_same_one_when_it_is_asked_for_again()
    {
        Picture("pictures/sky.png", 2, 2);
        var first = Load<Texture>("pictures/sky");
        world.Content.Release(first);
        Collect();
        // The local variable still refers to the texture, so collecting cannot take it although
        // its claim is gone. A new load must find that object again and not decode a second one
        // beside it.
        Assert.Same(first, Load<Texture>("pictures/sky"));
    }

    [Fact]
    public void A_template_brings_its_media_and_its_copies_keep_them()
    {
        Picture("pictures/face.png", 2, 2);
        Picture("pictures/angry_face.png", 2, 2);
        world.Content.Define("templates/Hero",
            () => new SceneObject { new Frame { Sprite = world.Content.Get<Sprite>("pictures/face") } },
            "pictures/face", "pictures/angry_face");
        // Defining a template loads nothing, so its picture cannot be had yet; Get throws where
        // the asset is not loaded.
        Assert.Throws<InvalidOperationException>(() => world.Content.Get<Sprite>("pictures/face"));
        var copy = world.Content.Instantiate(world.Content.Reference("templates/Hero"));
        world.Step();
        Assert.Equal("Hero(Clone)", copy.Result!.Name);
        Collect();
        // The copy in the scene keeps the template's media through a collection, the picture it
        // shows and the one it only declared.
        Assert.Same(copy.Result.Require<Frame>().Sprite, world.Content.Get<Sprite>("pictures/face"));
        Assert.NotNull(world.Content.Get<Sprite>("pictures/angry_face")); // which it may want to show later
    }

    [Fact]
    public void A_failed_load_yields_none_says_why_and_can_be_tried_again()
    {
        Directory.CreateDirectory(Path.Combine(folder, "pictures"));
        File.WriteAllText(Path.Combine(folder, "pictures/torn.png"), "no picture");
        world.Content.Define("templates/Poster", () => new SceneObject(), "pictures/torn");
        // Three ways to fail: a file that is no picture, a template that needs that file, and a
        // key without a file. The template's error must name the torn file too, so that the cause
        // can be found.
        foreach (var key in (string[])["pictures/torn", "templates/Poster", "pictures/missing"])
        {
            var handle = world.Content.Load<Asset>(key);
            world.Step();
            Assert.Equal(LoadStatus.Failed, handle.Status);
            // The task ends well even when the load fails, so awaiting it does not throw; the
            // fault is read from Status and Error.
            Assert.True(handle.Task.IsCompletedSuccessfully);
            Assert.Contains(key == "pictures/missing" ? "missing" : "torn.png", handle.Error!.Message);
        }
        Assert.Equal(3, log.Count);
        // A sound picture now replaces the torn one under the same key. The earlier failure must
        // not be remembered.
        Picture("pictures/torn.png", 2, 2);
        Assert.Equal(2, Load<Texture>("pictures/torn").Width);
    }

    [Fact]
    public void In_real_time_files_are_read_beside_the_worlds_thread()
    {
        var names = Enumerable.Range(0, 10).Select(i => $"pictures/big{i}").ToArray();
        foreach (var name in names) Picture($"{name}.png", 512, 512);
        using var live = new World(new() { AssetFolder = folder }) { IsRealTime = true };
        var longest = 0;
        foreach (var name in names) // a busy machine may finish one of them between two frames
        {
            var handle = live.Content.Load<Texture>(name);
            var thread = 0;
            // Notes the thread that runs the callback. It must be the one that steps the world,
            // although the file is read elsewhere.
            handle.Completed += _ => thread = Environment.CurrentManagedThreadId;
            var frames = 0;
            // The limit keeps a load that never finishes from hanging the test; the result would
            // then be null and the test would fail.
            for (; !handle.IsDone && frames < 5000; frames++)
            {
                live.Step();
                Thread.Sleep(1);
            }
            Assert.Equal(512, handle.Result!.Width);
            Assert.Equal(Environment.CurrentManagedThreadId, thread);
            longest = Math.Max(longest, frames);
        }
        // Were the files read within Step itself, each would be done after one frame and the
        // longest wait would be 1.
        Assert.True(longest > 1);
    }

    [Fact]
    public void A_scene_claims_what_it_needs_until_it_ends_and_a_failed_one_leaves_the_old_scene()
    {
        Picture("pictures/sky.png", 2, 2);
        world.Scenes.Define(new("Day",
            () => [new SceneObject("Sky") { new Frame { Sprite = world.Content.Get<Sprite>("pictures/sky") } }])
        {
            Needs = ["pictures/sky"],
        });
        world.Scenes.Define(new("Night", () => []) { Needs = ["pictures/moon"] });
        world.Scenes.Define("Broken", () => throw new InvalidOperationException("no ground"));
        var day = world.Scenes.Load("Day");
        world.Advance(0.1);
        Assert.True(day.IsDone && world.Scenes.Find("Sky").Exists());
        // Night fails because a need is missing, Broken because its builder throws. Either way the
        // load counts as done, has no scene, and Day stays active.
        foreach (var name in (string[])["Night", "Broken"])
        {
            var load = world.Scenes.Load(name);
            world.Advance(0.1);
            Assert.True(load.IsDone);
            Assert.Null(load.Scene);
            Assert.Equal("Day", world.Scenes.Active.Name);
        }
        Assert.Contains(log, line => line.Text.Contains("no ground"));
    }

    sealed class Note : Asset;

    sealed class Frame : Scenelet
    {
        public Sprite? Sprite;
    }

    sealed class Copy(Action onFree) : DeviceCopy
    {
        protected override void Free() => onFree();
    }
}
