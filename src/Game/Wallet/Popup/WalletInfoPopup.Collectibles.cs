using System.Text.Json;
using Engine.Graphics;
using Engine.Interface;
using Game.Wallet;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

/// <summary>The game's collectibles that the wallet holds. What contracts tell comes from outside: one dead link spoils one tile.</summary>
public sealed partial class WalletInfoPopup
{
    static readonly int[] faces = [4, 3, 2, 5, 1, 3];
    static readonly ShapeLook rays = new(Color.White.Fade(0.2f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 18 };

    readonly Text NftCount = Label("0", 40), message = Label("Wallet.NoCollectibles", 40, Letters.Soft);
    readonly SceneObject NFTsContent = Grid(3, new(290, 320), new(25, 24));
    readonly SceneObject LoadingPanel = Layer("Loading").Hidden(), MessagePanel = Layer("Nothing").Hidden();
    readonly List<Texture> NFTsTextures = [];

    public sealed record Metadata(string image);

    SceneObject NftBadge()
    {
        var badge = Plate(Looks.Tint, new LineLayout { Margins = new(24, 0) }, NftCount).Fitted();
        badge.Box().MinSize = new(72, 56);
        return badge;
    }

    SceneObject BuildCollectibles()
    {
        for (var i = 0; i < faces.Length; i++)
            LoadingPanel.With(Plate(Looks.Tint, new CanvasGroup(), new Breathing()).At(i % 3 * 315, i / 3 * 344, 290, 320));
        MessagePanel.With(Plate(Looks.Tint, Column(20, Stand().Sized(200, 80), message)).At(0, 0, 920, 664));
        return Layer("Collectibles", LoadingPanel, MessagePanel, Scroll(Layer("Tokens", new LineLayout { IsVertical = true }, NFTsContent)));
    }

    static readonly Form round = Form.Star(18, 1);

    /// <summary>What collectibles stand on.</summary>
    static SceneObject Stand() => Layer("Stand",
        new Shape(new("#DB720A", 1) { Form = round, Shadow = Palette.Shadow.Fade(0.4f), ShadowDrop = 10, ShadowBlur = 12 }).Stretch(new Margins(0, 18, 0, 0)),
        new Shape(new("#FFE866", "#FFB21C", 1) { Form = round }).Stretch(new Margins(0, 0, 0, 18)));

    /// <summary>Something is on its way.</summary>
    sealed class Breathing : Scenelet
    {
        protected override void OnUpdate() => Self.Require<CanvasGroup>().Alpha = 0.75f + 0.25f * MathF.Cos((float)(World.Time.RealNow % 1.2 / 1.2 * Math.Tau));
    }

    async void SetNFTsTexturesList()
    {
        var mine = question;
        DropPictures();
        (LoadingPanel.Active, MessagePanel.Active) = (true, false);
        var found = await SetNFTs(mine);
        if (found is null || mine != question) return;
        NftCount.Value = Texts.Number(found.Sum(static token => (long)token.Ballance));
        LoadingPanel.Active = false;
        MessagePanel.Active = found.Count == 0;
        ShowNFTs(found, (token, tile) => _ = ShowPicture(token, tile, mine));
    }

    void ShowNFTs(IReadOnlyList<NFTsInfo.NFT> tokens, Action<NFTsInfo.NFT, SceneObject> showPicture)
    {
        for (var i = 0; i < tokens.Count; i++)
        {
            var tile = NFTPrefab(tokens[i], i);
            NFTsContent.With(tile);
            tile.LocalScale = new(0.001f);
            tile.ScaleTo(1, 0.2f, Ease.OutBack).Delay(0.08f * i).RealTime();
            showPicture(tokens[i], tile);
        }
    }

    /// <summary>None when another question has taken its place.</summary>
    async Task<List<NFTsInfo.NFT>?> SetNFTs(int mine)
    {
        var info = NFTsInfo.Instance;
        var (found, rpc, account) = (new List<NFTsInfo.NFT>(), WalletSessionInfo.EndpointOf(Store.Network), Store.Accounts[0]);
        var isUnreachable = false;
        if (Store.ConnectionType != WalletSessionInfo.WalletConnectionType.None)
        {
            foreach (var contract in info.Contracts)
                foreach (var id in info.TokenIDs)
                {
                    try
                    {
                        var token = new NFTsInfo.NFT
                        {
                            Uri = await AllErc1155.GetNFTUri(id, contract, rpc), Ballance = await AllErc1155.GetNFTBallance(account, id, contract, rpc),
                        };
                        if (token.Ballance >= 1) found.Add(token);
                    }
                    catch (ChainException error)
                    {
                        World.Logger.Error(error.Message);
                        isUnreachable |= error.Code == ChainException.NoAnswer;
                    }
                    if (mine != question) return null;
                }
        }
        message.Key = isUnreachable ? "Wallet.NoChain" : "Wallet.NoCollectibles";
        return info.NFTs = found;
    }

    static SceneObject NFTPrefab(NFTsInfo.NFT token, int place)
    {
        var look = WalletLook.Face(faces[place % faces.Length], 40) with { Lip = Looks.Frames[faces[place % faces.Length]].Bottom, LipHeight = 8 };
        return Plate(look, new Mask(), new SceneObject("Rays") { new Shape(rays) }.At(-255, -214, 800, 800), Stand().At(45, 224, 200, 70),
            Layer("Figure", Icon("sign_question", 120)).At(25, 12, 240, 246),
            Plate(new(Color.White, 20), Label($"×{Texts.Number(token.Ballance)}", 36)).Pin(new(1, 0), -14, 20, 88, 56)).Named("Token");
    }

    async Task ShowPicture(NFTsInfo.NFT token, SceneObject tile, int mine)
    {
        try
        {
            var told = JsonSerializer.Deserialize<Metadata>(await ChainClient.Current.Fetch(token.Uri));
            var file = await ChainClient.Current.Fetch(told?.image ?? "");
            if (await Task.Run(() => ForeignPicture.Read(file)) is not { } picture) return;
            if (mine != question || tile.IsDestroyed)
            {
                picture.Unload();
                return;
            }
            NFTsTextures.Add(picture);
            ShowFigure(tile, picture.Whole);
        }
        catch (Exception error) when (error is ChainException or JsonException)
        {
            World.Logger.Warning($"A collectible has no picture: {error.Message}");
        }
    }

    static void ShowFigure(SceneObject tile, Sprite picture)
    {
        var figure = tile.Find("Figure")!;
        figure.DestroyChildren();
        figure.With(new Image { Sprite = picture, KeepsAspect = true, CatchesInput = false }.Stretch());
    }

    void DropPictures()
    {
        NFTsContent.DestroyChildren();
        foreach (var picture in NFTsTextures) picture.Unload();
        NFTsTextures.Clear();
    }
}
