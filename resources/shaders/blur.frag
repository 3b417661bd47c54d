// Spreads each point over a disc as large as its blur.
in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;  // black

void main() {
  vec2 step = 1.0 / vec2(textureSize(_From, 0));
  vec4 middle = texture(_From, uv);
  vec4 sum = vec4(middle.rgb, 1.0);
  float widest = middle.a;
  // How far the discs around here reach. All samples lie within that, so that a small blur is as smooth as a large one.
  float most = middle.a;
  for (int i = 0; i < 4; ++i) {
    vec2 aside = vec2(i < 2 ? 7.0 : -7.0, i % 2 == 0 ? 7.0 : -7.0);
    most = max(most, 0.7 * texture(_From, uv + aside * step).a);
  }
  most = clamp(most + 1.0, 2.0, 14.0);
  for (int i = 1; i < 36; ++i) {
    float r = sqrt(float(i) / 36.0) * most, turn = float(i) * 2.39996;
    vec4 other = texture(_From, uv + vec2(cos(turn), sin(turn)) * r * step);
    // A point reaches this one if its disc does; what is sharp stays where it is.
    float reach = smoothstep(r - 1.0, r + 0.5, min(other.a, max(middle.a, other.a * 0.7)));
    sum += vec4(other.rgb, 1.0) * reach;
  }
  pixel = vec4(sum.rgb / sum.a, widest);
}
